// The phone's stores in memory, with the slowness of real ones when a test asks for it. They outlive a restart of the app's modules.
type Phone = { secrets: Map<string, string>; files: Map<string, string>; slowness: { time: () => number } };
const global = globalThis as { phone?: Phone };
const phone: Phone = global.phone ?? { secrets: new Map(), files: new Map(), slowness: { time: () => 0 } };
global.phone = phone;
const { secrets, files } = phone;
export const { slowness } = phone;

/**
 * The time is asked for at each call, so a test can change it halfway. At 0 no timer is set, and
 * nobody has to move a fake clock. If `time` throws, the store's call fails here, before it
 * touches its map.
 */
const wait = async () => {
  const time = slowness.time();
  if (time) await new Promise((done) => setTimeout(done, time));
};

export const secureStore = {
  getItemAsync: async (key: string) => {
    await wait();
    return secrets.get(key) ?? null;
  },
  setItemAsync: async (key: string, value: string) => {
    await wait();
    secrets.set(key, value);
  },
  deleteItemAsync: async (key: string) => {
    await wait();
    secrets.delete(key);
  },
  // Reads at once, without the slowness, so a test can look into a store that is slow or failing.
  // A missing key gives undefined here, but null from `getItemAsync`.
  get: (key: string) => secrets.get(key),
  clear: () => secrets.clear(),
};

export const documents = {
  readDocument: async (folder: string, name: string) => {
    await wait();
    return files.get(`${folder}/${name}`) ?? null;
  },
  writeDocument: async (folder: string, name: string, text: string) => {
    await wait();
    files.set(`${folder}/${name}`, text);
  },
  removeDocument: async (folder: string, name: string) => {
    await wait();
    files.delete(`${folder}/${name}`);
  },
  files,
};
