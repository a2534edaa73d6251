// How a record gets to the next screen: a phone has no address bar, so it stands in the route's parameter.
export const storeRecord = (text: string) => text;
export const loadRecord = (parameter: string): string | null => parameter;

export const forgetRecords = () => {};
