// What the server has answered: in memory, and in a file for the next start of the app.
import { InMemoryCache, type NormalizedCacheObject, type TypePolicies } from '@apollo/client';
import { AppState } from 'react-native';
import { inBrowser } from '@/platform/browser';
import { readDocument, removeDocument, writeDocument } from '@/platform/documents';
import { makeQueue } from '@/platform/turns';
import { getUserDetails } from './tokens';

/** Calls `onChange` after each change. `broadcastWatches`, which shows the screens what the cache holds, can be called from outside. */
class WatchedCache extends InMemoryCache {
  onChange = () => {};
  broadcastWatches(...options: Parameters<InMemoryCache['broadcastWatches']>) {
    super.broadcastWatches(...options);
    this.onChange();
  }
  /**
   * Puts a saved copy into the empty cache. Apollo's own `restore` compares each row with the one before, which takes a slow phone
   * seconds, so the rows go straight into its private store. After an upgrade of @apollo/client look whether `data.data` still holds
   * them: `cache.test.ts` fails if not.
   */
  restore({ __META, ...rows }: NormalizedCacheObject) {
    super.restore(__META ? { __META } : {});
    const { data } = (this as unknown as { data: { data: NormalizedCacheObject } }).data;
    Object.assign(data, rows);
    return this;
  }
}

type PublicPage = { holidays?: ({ holidayId?: string | null } | null)[] | null } | null;

/** Joins two answers with a school's public page. Some queries ask for only a few of its fields, and must not remove the others. */
function mergePublicPage(old: PublicPage | undefined, next: PublicPage): PublicPage {
  const known = new Map(old?.holidays?.map((holiday) => [holiday?.holidayId, holiday]));
  const holidays = next?.holidays?.map((holiday) => holiday && { ...known.get(holiday.holidayId), ...holiday });
  return next && { ...old, ...next, ...(holidays && { holidays }) };
}

export const typePolicies: TypePolicies = {
  Query: { fields: { getPublicLandingData: { merge: mergePublicPage } } },
  // All lists share one copy of an observation. So one that is withdrawn in one list shows as withdrawn in all.
  StudentObservationDto: { keyFields: ['observationId'] },
  // A student and a parent may have the same id, so these records have no common place in the cache.
  HomeVisitPerson: { keyFields: false },
};
export const cache = new WatchedCache({ typePolicies });

const logged = (change: Promise<void>, failure: string) =>
  change.then(
    () => true,
    (error) => console.warn(failure, error),
  );

/** Keeps one text in a file, whatever the key is. Failures are logged; `setItem` and `removeItem` give true when they have succeeded. */
export class FileSystemStorageWrapper {
  private readonly file = ['query-cache', 'query-cache-persist.json'] as const;

  async getItem(_key: string): Promise<string | null> {
    return readDocument(...this.file).catch((error) => {
      console.warn('Could not read the saved data:', error);
      return null;
    });
  }
  async setItem(key: string, value: string | null | undefined) {
    if (value == null) return this.removeItem(key);
    return logged(writeDocument(...this.file, value), 'Could not save the data:');
  }
  async removeItem(_key: string) {
    return logged(removeDocument(...this.file), 'Could not remove the saved data:');
  }
}

const MAX_SIZE = 20_971_520;
const MINUTE = 60_000;
/** How long a change waits at least before it is saved. Browsers save soon, since a page can't finish writing when it is closed. */
const FIRST = inBrowser ? 2_000 : MINUTE;

/** What the file holds. Only the person named as `owner` gets the data back; while nobody is signed in, nothing is saved. */
type Copy = { owner: string; data: NormalizedCacheObject };

/** Whether two copies are equal. Apollo makes a new object of each row that changes, so it is enough to compare the objects. */
const isSame = (one: Copy, other: Copy | undefined) =>
  one.owner === other?.owner &&
  Object.keys(one.data).length === Object.keys(other.data).length &&
  Object.entries(one.data).every(([id, row]) => row === other.data[id]);

/** Saves a changed cache to the file: at most once a minute, and at once when the app goes to the background. */
class CachePersistor {
  private storage = new FileSystemStorageWrapper();
  private next = makeQueue();
  private timer: ReturnType<typeof setTimeout> | undefined;
  private last = 0;
  /** What the file holds; undefined when that isn't known. */
  private kept: Copy | undefined;

  private owner = async () => (await getUserDetails().catch(() => null))?.id ?? '';
  private stopWaiting() {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  changed = () => {
    this.timer ??= setTimeout(this.persist, Math.max(FIRST, this.last + MINUTE - Date.now()));
  };
  persist = () => {
    this.stopWaiting();
    return this.next(async () => {
      const copy: Copy = { owner: await this.owner(), data: cache.extract() };
      if (isSame(copy, this.kept)) return;
      const text = copy.owner && JSON.stringify(copy);
      if (text) this.last = Date.now();
      const made = await (text && text.length <= MAX_SIZE
        ? this.storage.setItem('', text)
        : this.storage.removeItem(''));
      this.kept = made ? copy : undefined;
    });
  };
  restore = () =>
    this.next(async () => {
      const owner = await this.owner();
      const text = owner && (await this.storage.getItem(''));
      if (!text) return;
      const copy: Partial<Copy> | null = JSON.parse(text);
      if (!copy?.data || typeof copy.data !== 'object' || copy.owner !== owner) return;
      cache.restore(copy.data);
      this.kept = { owner, data: cache.extract() };
    });
  purge = () => {
    this.stopWaiting();
    return this.next(() => {
      this.kept = undefined;
      return this.storage.removeItem('');
    });
  };
  /** Saves at once if a change is waiting to be saved. */
  flush = () => (this.timer ? this.persist() : undefined);
}

export const cachePersistor = new CachePersistor();
cache.onChange = cachePersistor.changed;
AppState.addEventListener('change', (state) => state !== 'active' && cachePersistor.flush());

let restored = false;
/** Fills the cache from its file, once. A damaged file leaves it empty. */
export async function restorePersistedCache() {
  if (restored) return;
  try {
    await cachePersistor.restore();
    restored = true;
  } catch (error) {
    console.warn('Could not restore the saved data:', error);
  }
}

export const purgePersistedCache = () =>
  cachePersistor.purge().catch((error) => console.warn('Could not remove the saved data:', error));
