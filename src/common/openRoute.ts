import { type Href, router } from 'expo-router';
import { loadRecord } from '@/platform/records';

/**
 * The address of a screen. The compiler knows all of them from the files in `src/routes`. They are so many that it can't join this type with
 * another one, such as by `own ?? '/(mainScreen)/notices'`. So choose between two addresses with `if`.
 */
export type Route = Extract<Href, string>;

const DOUBLE_PRESS = 600;
let last = { what: '', time: 0 };

/**
 * Allows only ids, fixed words and `recordParam` in an address, and no names. The browser's history keeps every address for the next
 * person at the computer. And since anybody can write an address, a screen must not show a name out of it.
 */
type Nameless<Params> = {
  [Name in keyof Params]: Name extends 'id' | `${string}Id`
    ? string
    : string extends Params[Name]
      ? never
      : Params[Name];
};

/** Opens a screen over the current one, for every tile, menu row and search result. A quick second press opens nothing. */
export function openRoute<Params extends Record<string, string>>(route: Route, params?: Params & Nameless<Params>) {
  const time = Date.now();
  // Two rows of a list have the same route but different parameters. So a quick press on another row opens that row.
  const what = [route, ...Object.values(params ?? {}).map((one) => loadRecord(one) ?? one)].join();
  if (what === last.what && time - last.time < DOUBLE_PRESS) return;
  last = { what, time };
  if (params) router.push({ pathname: route, params } as Href);
  else router.push(route);
}
