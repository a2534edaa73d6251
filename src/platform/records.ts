// A record reaches the next screen as a parameter of the route. On phones that is the record's own text, since nobody sees the address.
export const storeRecord = (text: string) => text;
export const loadRecord = (parameter: string): string | null => parameter;

export const forgetRecords = () => {};
