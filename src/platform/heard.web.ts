// In browsers a button can't have a value, so the value goes into its name. A chosen button is "pressed" there, and not "selected".

export const nameAndValue = (name: string, value?: string) => ({
  'aria-label': [name, value].filter(Boolean).join(', '),
});

// People who control a page by voice call a button by the text that they see on it, so its name must be that text.
export const heardAs = (_name: string, _value?: string) => ({});

export const chosenButton = (chosen: boolean) => ({ 'aria-pressed': chosen });
