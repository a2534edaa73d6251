import type { LocalFile } from './filePart';

export type { LocalFile };

export const filePart = async ({ uri, name, type }: LocalFile): Promise<Blob> =>
  new File([await (await fetch(uri)).blob()], name, { type });

/** In browsers a file that is gone fails `filePart`. */
export const isThere = (_uri: string) => true;
