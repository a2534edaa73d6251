// Two tabs may have the same form open, and each keeps its own. What a tab keeps ends with it, so nobody after it reads that.
const address = (key: string) => `private ${key}`;

export const privateStore = {
  getItem: async (key: string) => sessionStorage.getItem(address(key)),
  setItem: async (key: string, value: string) => sessionStorage.setItem(address(key), value),
  removeItem: async (key: string) => sessionStorage.removeItem(address(key)),
};
