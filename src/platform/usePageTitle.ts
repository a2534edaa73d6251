/** Phones show and say the header of a screen; only browsers have a title beside it. */
export const usePageTitle = (_title: string, _language?: string, _tab?: string) => {};
