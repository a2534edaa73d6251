import { plain, stored } from '@/core/storage';

/** Several teachers may punch with the same phone, and one teacher at two schools on the same day. */
type Workday = {
  userId: string;
  schoolId: string | null | undefined;
  /** The school's day as "2025-06-02". */
  date: string;
};
export type LocalPunchRecord = Workday & {
  punchInTime: string | null;
  punchOutTime: string | null;
};

const records = stored<LocalPunchRecord[]>(plain, 'attendanceRecords');
async function readAll() {
  const all = await records.get();
  return Array.isArray(all) ? all : [];
}

const isFor =
  ({ userId, schoolId, date }: Workday) =>
  (record: LocalPunchRecord) =>
    record.userId === userId && record.schoolId === schoolId && record.date === date;

/** The punches that a teacher has made with this phone on a day. */
export const readPunches = async (day: Workday) => (await readAll()).find(isFor(day));

export async function keepPunch(day: Workday, punch: Partial<LocalPunchRecord>) {
  const all = await readAll();
  const mine = all.find(isFor(day)) ?? { ...day, punchInTime: null, punchOutTime: null };
  await records.set([...all.filter((one) => one !== mine), { ...mine, ...punch }]);
}
