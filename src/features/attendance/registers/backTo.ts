import { type Href, router } from 'expo-router';

/** One page back, which is the list; there from a register that was opened by its address, too. */
export const backTo = (list: string) => (router.canGoBack() ? router.back() : router.replace(list as Href));
