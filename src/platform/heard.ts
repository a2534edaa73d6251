// Props that tell screen readers what a button is called and shows.

/** A button's name and the choice that it shows, such as "Class" and "7 B". */
export const nameAndValue = (name: string, value?: string) => ({
  'aria-label': name,
  'aria-valuetext': value,
});

/** Makes phones say a shorter text than the button shows. In browsers the text on the button remains its name. */
export const heardAs = nameAndValue;

/** Whether a button is the chosen one of several. */
export const chosenButton = (chosen: boolean) => ({ 'aria-selected': chosen });
