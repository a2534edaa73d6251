import { type Href, router } from 'expo-router';

/** Leads from a register back to its list. A register that was opened by its address has no page before it, so the list replaces it. */
export const backTo = (list: string) => (router.canGoBack() ? router.back() : router.replace(list as Href));
