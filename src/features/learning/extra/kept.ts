// What a student has kept of the courses. The secure store holds one record of all of it.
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
  /** Of a document the copy on this phone, of a video its address. */
  localUri: string;
  downloadDate: string;
  isVideo: boolean;
};
type Kept = Record<string, DownloadedContentEntry>;

export const loadDownloadedContent = async (): Promise<Kept> =>
  JSON.parse((await safeStorage.getItemAsync(KEY)) || '{}');

let last: Promise<unknown> = Promise.resolve();

/** One after the other: each reads what the one before has written, or an entry would be lost. */
function add(entry: DownloadedContentEntry) {
  const write = async () =>
    safeStorage.setItemAsync(KEY, JSON.stringify({ ...(await loadDownloadedContent()), [entry.id]: entry }));
  const written = last.then(write);
  last = written.catch(() => {});
  return written;
}

async function copy(address: string, name: string) {
  if (!isPage(address)) throw new Error('This document has no address yet.');
  return download(address, name);
}

/** Keeps an item, and gives where it is. A document is copied, a video is only noted. */
export async function keep(item: CourseSubchapter, id: string, chapterTitle: string, { title }: ExtraCourse) {
  const isVideo = item.type === 'video';
  const localUri = isVideo ? item.content : await copy(item.content, id);
  const downloadDate = new Date().toISOString();
  await add({
    ...{ id, title: item.title, chapterTitle, courseTitle: title },
    ...{ type: item.type, localUri, downloadDate, isVideo },
  });
  return localUri;
}
