// Two tabs may have the same form open, and each keeps its own. What a tab keeps ends with it, so nobody after it reads that.
const PREFIX = 'private ';
const address = (key: string) => PREFIX + key;

export const privateStore = {
  getItem: async (key: string) => sessionStorage.getItem(address(key)),
  setItem: async (key: string, value: string) => sessionStorage.setItem(address(key), value),
  removeItem: async (key: string) => sessionStorage.removeItem(address(key)),
};

/** Whoever signs in next in the same tab finds nothing but what is their own, which has their id in its name. */
export function leaveTo(person: string) {
  for (const key of Object.keys(sessionStorage))
    if (key.startsWith(PREFIX) && !key.split(' ').includes(person)) sessionStorage.removeItem(key);
}
