// What screen readers hear of a button beside its words.

/** Its name, and the choice that it shows. */
export const nameAndValue = (name: string, value: string | undefined) => ({
  'aria-label': name,
  'aria-valuetext': value,
});

/** That it is the chosen one of several. */
export const chosenButton = (chosen: boolean) => ({ 'aria-selected': chosen });
