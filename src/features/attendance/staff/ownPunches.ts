import { plain, stored } from '@/core/storage';

export type LocalPunchRecord = {
  userId: string;
  /** The school's day as "2025-06-02". */
  date: string;
  punchInTime: string | null;
  punchOutTime: string | null;
};

const records = stored<LocalPunchRecord[]>(plain, 'attendanceRecords');
async function readAll() {
  const all = await records.get();
  return Array.isArray(all) ? all : [];
}

/** Several teachers may punch with the same phone, so each record belongs to one person and one day. */
const isFor = (userId: string, date: string) => (record: LocalPunchRecord) =>
  record.userId === userId && record.date === date;

/** The punches that a person has made with this phone on a day. */
export const readPunches = async (userId: string, date: string) => (await readAll()).find(isFor(userId, date));

export async function keepPunch(userId: string, date: string, punch: Partial<LocalPunchRecord>) {
  const all = await readAll();
  const mine = all.find(isFor(userId, date)) ?? { userId, date, punchInTime: null, punchOutTime: null };
  await records.set([...all.filter((one) => one !== mine), { ...mine, ...punch }]);
}
