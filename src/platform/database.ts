import { openDatabaseAsync } from 'expo-sqlite';

type Value = string | number | null;
export type Database = {
  execAsync: (sql: string) => Promise<void>;
  getAllAsync: <Row>(sql: string, ...values: Value[]) => Promise<Row[]>;
};

/** A file of the phone's own database, made where it is missing. */
export const openDatabase = (name: string): Promise<Database> => openDatabaseAsync(name);
