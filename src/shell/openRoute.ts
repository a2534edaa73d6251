import { type Href, router } from 'expo-router';
import { toast } from '@/ui/toast';
import { routesToCome } from './routesToCome';

/** Routes are written with or without the leading "/", and some carry a query. */
const bare = (route: string) => route.replace(/^\/?/, '/').replace(/\?.*/, '');

export const isToCome = (route: string) => routesToCome.includes(bare(route));

/** Opens a screen over the one on display: what every tile, menu row and search result does. */
export function openRoute(route: string) {
  if (isToCome(route)) toast('error', 'This screen is not available yet.');
  else router.push(route.replace(/^\/?/, '/') as Href);
}
