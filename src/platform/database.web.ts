import type { Database } from './database';

export type { Database };

/** Browsers keep no database for the app: for them every table is empty. */
export const openDatabase = async (_name: string): Promise<Database> => ({
  execAsync: async () => {},
  getAllAsync: async () => [],
});
