// The videos and documents that students have kept from courses. The phone stores them in a single record for everybody who uses it.
import { isPage } from '@/core/links';
import { safeStorage } from '@/core/storage';
import { download } from '@/platform/download';
import type { CourseSubchapter, ExtraCourse } from './courses';

const KEY = 'downloadedContent';

export type DownloadedContentEntry = Pick<CourseSubchapter, 'title' | 'type'> & {
  /** The course's key and the item's id: "1_1.2". */
  id: string;
  chapterTitle: string;
  courseTitle: string;
  /** For a document its copy on this phone, for a video its address. */
  localUri: string;
  downloadDate: string;
  isVideo: boolean;
  /** The people who have kept the item on this phone. */
  userIds: string[];
};
type Kept = Record<string, DownloadedContentEntry>;

const readAll = async (): Promise<Kept> => JSON.parse((await safeStorage.getItemAsync(KEY)) || '{}');

export async function loadDownloadedContent(userId: string): Promise<Kept> {
  const entries = Object.entries(await readAll());
  return Object.fromEntries(entries.filter(([, { userIds }]) => userIds?.includes(userId)));
}

let lastWrite: Promise<unknown> = Promise.resolve();

/** Adds an entry after all earlier ones are written. If two were written at the same time, one of them would be lost. */
function add(entry: Omit<DownloadedContentEntry, 'userIds'>, userId: string) {
  async function write() {
    const all = await readAll();
    const userIds = [...new Set([...(all[entry.id]?.userIds ?? []), userId])];
    await safeStorage.setItemAsync(KEY, JSON.stringify({ ...all, [entry.id]: { ...entry, userIds } }));
  }
  const written = lastWrite.then(write);
  lastWrite = written.catch(() => {});
  return written;
}

async function copy(address: string, name: string) {
  if (!isPage(address)) throw new Error('This document has no address yet.');
  return download(address, name);
}

/** Keeps an item of a course and gives its `localUri`. A document is downloaded; of a video only the address is stored. */
export async function keep(
  userId: string,
  item: CourseSubchapter,
  id: string,
  chapterTitle: string,
  { title }: ExtraCourse,
) {
  const isVideo = item.type === 'video';
  const localUri = isVideo ? item.content : await copy(item.content, id);
  const downloadDate = new Date().toISOString();
  const entry = { id, title: item.title, chapterTitle, courseTitle: title, type: item.type };
  await add({ ...entry, localUri, downloadDate, isVideo }, userId);
  return localUri;
}
