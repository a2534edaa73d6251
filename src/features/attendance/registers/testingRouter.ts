// Takes the place of the router for one screen under test: a list, and the pages that it opens under its own route.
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
