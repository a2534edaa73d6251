import { type Href, router } from 'expo-router';
import { loadRecord } from '@/platform/records';

/** Routes are written with or without the leading "/". */
const whole = (route: string) => route.replace(/^\/?/, '/');

const DOUBLE_PRESS = 600;
let last = { what: '', time: 0 };

/**
 * Ids, the app's own words, and what `recordParam` hands over. An address stays in the history on the computer's disk, and anybody
 * can write one: a name in it would be read by the next person, and believed.
 */
type Nameless<Params> = {
  [Name in keyof Params]: Name extends 'id' | `${string}Id`
    ? string
    : string extends Params[Name]
      ? never
      : Params[Name];
};

/** Opens a screen over the one on display, once also for two quick presses: what every tile, menu row and search result does. */
export function openRoute<Params extends Record<string, string>>(route: string, params?: Params & Nameless<Params>) {
  const time = Date.now();
  // Another row of the same list is another screen, however quickly it is pressed.
  const what = [route, ...Object.values(params ?? {}).map((one) => loadRecord(one) ?? one)].join();
  if (what === last.what && time - last.time < DOUBLE_PRESS) return;
  last = { what, time };
  router.push((params ? { pathname: whole(route), params } : whole(route)) as Href);
}
