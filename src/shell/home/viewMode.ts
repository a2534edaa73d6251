import { useEffect, useState } from 'react';
import { plain } from '@/core/storage';

/** "current" shows the tiles of a home in one grid, and "category" under headings. */
export type HomeViewMode = 'current' | 'category';

/** The choice is stored for the phone, and not for each person. */
export const HOME_VIEW_STORAGE_KEY = 'homeQuickAccessView';

export const loadHomeViewMode = (): Promise<HomeViewMode> =>
  plain.getItemAsync(HOME_VIEW_STORAGE_KEY).then(
    (text) => (text === 'category' ? 'category' : 'current'),
    () => 'current',
  );
export const saveHomeViewMode = (mode: HomeViewMode) => plain.setItemAsync(HOME_VIEW_STORAGE_KEY, mode).catch(() => {});

export function useHomeViewMode() {
  const [mode, setMode] = useState<HomeViewMode>();
  useEffect(() => {
    // The stored choice comes late, and doesn't replace one that the person has made meanwhile.
    loadHomeViewMode().then((stored) => setMode((chosen) => chosen ?? stored));
  }, []);
  const choose = (next: HomeViewMode) => {
    setMode(next);
    saveHomeViewMode(next);
  };
  return [mode ?? 'current', choose] as const;
}

export const HOME_VIEW_CATEGORIES = [
  { key: 'attendance', label: 'Attendance' },
  { key: 'exam', label: 'Exam' },
  { key: 'result', label: 'Result' },
  { key: 'curriculum', label: 'Curriculum' },
  { key: 'others', label: 'Others' },
] as const;

type Category = (typeof HOME_VIEW_CATEGORIES)[number]['key'];

/** Sorts the tiles into categories: a tile belongs to the first one whose pattern matches its label. */
const TESTS: [Category, RegExp][] = [
  ['attendance', /attendance|check[\s-]?(in|out)/],
  ['result', /result|report card|ledger/],
  ['exam', /exam|seat plan|mark entry|practical|admit|cas(?!\w)/],
  ['curriculum', /curriculum|worksheet|syllabus|lesson/],
];

export function categorizeHomeItem(label?: string | null): Category {
  const text = (label ?? '').replace(/\n/g, ' ').toLowerCase();
  return TESTS.find(([, test]) => test.test(text))?.[0] ?? 'others';
}

export const groupHomeItemsByCategory = <Tile extends { label?: string | null }>(tiles: readonly Tile[]) =>
  HOME_VIEW_CATEGORIES.flatMap((category) => {
    const items = tiles.filter((tile) => categorizeHomeItem(tile.label) === category.key);
    return items.length ? [{ ...category, items }] : [];
  });
