// Replaces the router in tests of a screen that opens further pages under its own route, as a list of registers does.
import { create } from 'zustand';

type Params = Record<string, string>;
const usePages = create<Params[]>(() => [{}]);
beforeEach(() => usePages.setState([{}], true));

export const openRoute = (_route: string, params: Params = {}) =>
  usePages.setState((pages) => [...pages, params], true);
export const router = {
  back: () => usePages.setState((pages) => pages.slice(0, -1), true),
  canGoBack: () => usePages.getState().length > 1,
};
export const useLocalSearchParams = () => usePages((pages) => pages.at(-1));
