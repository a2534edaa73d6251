/** What screen readers call a button that shows a choice, and the choice. */
export const nameAndValue = (name: string, value: string | undefined) => ({
  'aria-label': name,
  'aria-valuetext': value,
});
