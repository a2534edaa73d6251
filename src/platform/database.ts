import { openDatabaseAsync } from 'expo-sqlite';

type Value = string | number | null;
export type Database = {
  execAsync: (sql: string) => Promise<void>;
  getAllAsync: <Row>(sql: string, ...values: Value[]) => Promise<Row[]>;
};

/** Opens an SQLite database of the app, or makes an empty one when there is none of that name. */
export const openDatabase = (name: string): Promise<Database> => openDatabaseAsync(name);
