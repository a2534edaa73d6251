export type LocalFile = { uri: string; name: string; type: string };

/** A file as part of a form. The phone reads it while it sends, so that a large one never lies in memory. */
export const filePart = async (file: LocalFile) => file as unknown as Blob;
