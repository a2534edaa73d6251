// What screen readers hear of a button beside its words.

/** Its name, and the choice that it shows. */
export const nameAndValue = (name: string, value?: string) => ({
  'aria-label': name,
  'aria-valuetext': value,
});

/** The same, for a button whose own words say it at greater length. */
export const heardAs = nameAndValue;

/** That it is the chosen one of several. */
export const chosenButton = (chosen: boolean) => ({ 'aria-selected': chosen });
