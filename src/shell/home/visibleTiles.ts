import { useState } from 'react';
import type { Route } from '@/common/openRoute';
import { useTooLong } from '@/core/clock';
import { type FeatureModuleCode, type ModuleItem, useSchoolServices } from '@/core/schoolFeatures';
import { useOnFocus } from '@/data/changes';
import type { Icon } from '@/ui/Button';
import { type Tone, Tones } from '@/ui/tokens';

/** The colours of every tile, card and pill of the homes and menus. */
export const HOME_TONES = Tones;
export type HomeTone = Tone;

/** A tile for one feature. Its label wraps at the line break. */
export type HomeTile = ModuleItem & {
  icon: Icon;
  label: string;
  route: Route;
  tone: HomeTone;
  /** Shows the tile even in schools that don't use the feature. */
  alwaysVisible?: boolean;
};

/** Makes a tile out of one row of a table. `more` is for fields that only some tables have. */
export const tile = <More extends object = object>(
  icon: Icon,
  label: string,
  route: Route,
  moduleId: FeatureModuleCode | '',
  tone: HomeTone,
  more?: More,
): HomeTile & More => ({ icon, label, route, moduleId, tone, ...(more as More) });

type Rule = <Tile extends HomeTile>(enabled: Tile[], all: readonly Tile[]) => Tile[];

/** A rule: the features that the school uses come first, then the other tiles that are always shown. */
export const alwaysVisibleLast: Rule = (enabled, all) => [
  ...enabled,
  ...all.filter((tile) => tile.alwaysVisible && !enabled.includes(tile)),
];
/** A rule: when the school uses none of the features, all tiles are shown. */
export const allRatherThanNone: Rule = (enabled, all) => (enabled.length ? enabled : [...all]);

/**
 * True if the list of the school's features has failed to load or takes too long. The tiles can then be pressed without it, and all of
 * them stay until the person leaves the page, so that none moves under a finger.
 */
function useAllStay({ loading, error }: ReturnType<typeof useSchoolServices>) {
  const isLate = useTooLong(loading);
  const [allStay, stay] = useState(false);
  if ((isLate || error) && !allStay) stay(true);
  useOnFocus(() => stay(false));
  return allStay;
}

/** The tiles of the features that the school uses, or all tiles until that is known. */
export function useVisibleTiles<Tile extends HomeTile>(tiles: readonly Tile[], rule: Rule = (enabled) => enabled) {
  const services = useSchoolServices();
  return rule(useAllStay(services) ? [...tiles] : services.filterByModuleAccess(tiles), tiles);
}
