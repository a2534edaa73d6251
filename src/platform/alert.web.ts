import type { Choice } from './alert';

export type { Choice };

/** Browsers have no alert with buttons of our own: the app draws it. */
export const systemAlert = (
  _title: string,
  _text: string | undefined,
  _choices: Choice[],
): Promise<number> | undefined => undefined;
