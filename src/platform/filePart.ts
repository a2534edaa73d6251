export type LocalFile = { uri: string; name: string; type: string };

/** Makes a file a part of a `FormData`. The phone reads it only while it sends, so a large file doesn't fill the memory. */
export const filePart = async (file: LocalFile) => file as unknown as Blob;
