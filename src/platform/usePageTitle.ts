/** Only browsers show a title outside of the page. */
export const usePageTitle = (_title: string, _language?: string, _tab?: string) => {};
