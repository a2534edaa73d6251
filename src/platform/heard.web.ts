// Browsers know neither a value nor a selection of a button.

export const nameAndValue = (name: string, value?: string) => ({
  'aria-label': [name, value].filter(Boolean).join(', '),
});

// Whoever speaks to a page calls a button by what stands on it, so there its words are its name.
export const heardAs = (_name: string, _value?: string) => ({});

export const chosenButton = (chosen: boolean) => ({ 'aria-pressed': chosen });
