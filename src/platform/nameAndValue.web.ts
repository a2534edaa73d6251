/** Browsers know no value of a button: its name tells both. */
export const nameAndValue = (name: string, value: string | undefined) => ({
  'aria-label': [name, value].filter(Boolean).join(', '),
});
