import { type Href, router } from 'expo-router';
import { takeOver } from '@/platform/records';

/** Routes are written with or without the leading "/". */
const whole = (route: string) => route.replace(/^\/?/, '/');

const DOUBLE_PRESS = 600;
let last = { what: '', time: 0 };

/**
 * Opens a screen over the one on display, once also for two quick presses: what every tile, menu row and search result does.
 * `params` hold ids, and what `recordParam` hands to it.
 */
export function openRoute(route: string, params?: Record<string, string>) {
  const time = Date.now();
  // Another row of the same list is another screen, however quickly it is pressed.
  const what = [route, ...Object.values(params ?? {}).map((one) => takeOver(one) ?? one)].join();
  if (what === last.what && time - last.time < DOUBLE_PRESS) return;
  last = { what, time };
  router.push((params ? { pathname: whole(route), params } : whole(route)) as Href);
}
