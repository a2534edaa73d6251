import { useState } from 'react';
import { useTooLong } from '@/core/clock';
import { type FeatureModuleCode, type ModuleItem, useSchoolServices, useServicesKnown } from '@/core/services';
import { useOnFocus } from '@/data/changes';
import type { Icon } from '@/ui/Button';
import { type Tone, Tones } from '@/ui/tokens';

/** The colours of every tile, card and pill of the homes and menus. */
export const HOME_TONES = Tones;
export type HomeTone = Tone;

/** One feature on a home. A line break in the label is where it wraps. */
export type HomeTile = ModuleItem & {
  icon: Icon;
  label: string;
  route: string;
  tone: HomeTone;
  /** Shows also in schools that don't use the feature. */
  alwaysVisible?: boolean;
};

/** One row of a table of tiles; `more` are the columns that only some tables have. */
export const tile = <More extends object = object>(
  icon: Icon,
  label: string,
  route: string,
  moduleId: FeatureModuleCode | '',
  tone: HomeTone,
  more?: More,
): HomeTile & More => ({ icon, label, route, moduleId, tone, ...(more as More) });

type Rule = <Tile extends HomeTile>(enabled: Tile[], all: readonly Tile[]) => Tile[];

/** What the school uses comes first, then the rest of what always shows. */
export const alwaysVisibleLast: Rule = (enabled, all) => [
  ...enabled,
  ...all.filter((tile) => tile.alwaysVisible && !enabled.includes(tile)),
];
/** All of them rather than none. */
export const allRatherThanNone: Rule = (enabled, all) => (enabled.length ? enabled : [...all]);

/** Whether the tiles could be pressed before it was known which of them the school uses: then none moves until the page is left. */
function useAllStay() {
  const isLate = useTooLong(!useServicesKnown());
  const [allStay, stay] = useState(false);
  if (isLate && !allStay) stay(true);
  useOnFocus(() => stay(false));
  return allStay;
}

/** The tiles of the features that the school uses; all of them until that is known. */
export function useVisibleTiles<Tile extends HomeTile>(tiles: readonly Tile[], rule: Rule = (enabled) => enabled) {
  const { filterByModuleAccess } = useSchoolServices();
  return rule(useAllStay() ? [...tiles] : filterByModuleAccess(tiles), tiles);
}
