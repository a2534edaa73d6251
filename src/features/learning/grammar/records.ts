// The texts whose grammar was checked, with their corrections. They are stored only on the phone.
import { parseStoredValue } from '@/core/storage';
import { type Database, openDatabase } from '@/platform/database';

export type GrammarRecord = {
  id: number;
  /** ISO date and time. */
  createdAt: string | null;
  original: string | null;
  /** A list of `GrammarCorrection` as JSON. */
  corrections: string | null;
};
export type GrammarCorrection = { original: string; corrected: string };

let opened: Promise<Database> | undefined;
const getDatabase = () => {
  opened ??= openDatabase('grammar.db').catch((error) => {
    opened = undefined;
    throw error;
  });
  return opened;
};

export async function ensureGrammarTable() {
  const database = await getDatabase();
  await database.execAsync(`CREATE TABLE IF NOT EXISTS grammar_records (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    createdAt TEXT,
    original TEXT,
    corrections TEXT
  )`);
}

const FIELDS = 'SELECT id, createdAt, original, corrections FROM grammar_records';

/** One page of the records, the newest first and those without a readable time last. In the search, "%" stands for any text. */
export async function getGrammarRecords(page: number, pageSize: number, search = '') {
  const database = await getDatabase();
  const text = search.trim();
  const pattern = `%${text}%`;
  return database.getAllAsync<GrammarRecord>(
    `${FIELDS} ${text && 'WHERE original LIKE ? OR corrections LIKE ?'}
    ORDER BY datetime(createdAt) DESC, id DESC LIMIT ? OFFSET ?`,
    ...(text ? [pattern, pattern] : []),
    pageSize,
    (page - 1) * pageSize,
  );
}

export async function getGrammarRecord(id: number): Promise<GrammarRecord | null> {
  const database = await getDatabase();
  const [record = null] = await database.getAllAsync<GrammarRecord>(`${FIELDS} WHERE id = ?`, id);
  return record;
}

/** The corrections in a record's JSON text; an empty list if that can't be read. */
export function correctionsIn(text: string | null | undefined): GrammarCorrection[] {
  const list = parseStoredValue<GrammarCorrection[]>(text);
  return Array.isArray(list) ? list : [];
}

export const textOf = ({ original }: Pick<GrammarRecord, 'original'>) => original?.trim() || '(No text)';
