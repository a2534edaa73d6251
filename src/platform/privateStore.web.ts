// Browsers keep these texts in the tab's session storage. It ends with the tab, so the next person at the computer can't read them, and
// two tabs with the same form don't mix their texts.
const PREFIX = 'private ';
const address = (key: string) => PREFIX + key;

export const privateStore = {
  getItem: async (key: string) => sessionStorage.getItem(address(key)),
  setItem: async (key: string, value: string) => sessionStorage.setItem(address(key), value),
  removeItem: async (key: string) => sessionStorage.removeItem(address(key)),
};

/** Removes the texts of everybody but the person who has just signed in. The key of a text holds the id of whoever typed it. */
export function forgetOthers(person: string) {
  for (const key of Object.keys(sessionStorage))
    if (key.startsWith(PREFIX) && !key.split(' ').includes(person)) sessionStorage.removeItem(key);
}
