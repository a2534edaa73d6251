// Browsers know neither a value nor a selection of a button.

export const nameAndValue = (name: string, value: string | undefined) => ({
  'aria-label': [name, value].filter(Boolean).join(', '),
});

export const chosenButton = (chosen: boolean) => ({ 'aria-pressed': chosen });
