// The file service: what the app uploads stays in memory, and pictures of the seeded school are drawn when asked for.
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { crc32, deflateSync } from 'node:zlib';
import { chance } from './data.mts';

/** A plain picture in a colour of its own. */
function draw(name: string) {
  const side = 64;
  const row = Buffer.alloc(
    1 + side * 3,
    Buffer.from([90, 120, 160].map((base) => base + chance(`${name}${base}`, 80))),
  );
  row[0] = 0;
  const part = (type: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(type), data]);
    const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    check.writeUInt32BE(crc32(body));
    return Buffer.concat([length, body, check]);
  };
  const head = Buffer.from([0, 0, 0, side, 0, 0, 0, side, 8, 2, 0, 0, 0]);
  const pixels = deflateSync(Buffer.concat(Array.from({ length: side }, () => row)));
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    part('IHDR', head),
    part('IDAT', pixels),
    part('IEND', Buffer.alloc(0)),
  ]);
}

/** A page without a word, for the files of the seeded school. */
const pdf = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]>>endobj
trailer<</Root 1 0 R>>
%%EOF`;

const typed = (body: BodyInit, type: string) => new Response(body, { headers: { 'content-type': type } });
const failed = (message: string, status: number) => Response.json({ message }, { status });

export function fileService(signedIn: (header: string | null) => boolean) {
  const files: { fileId: string; fileName: string; objectName: string; content: ArrayBuffer; type: string }[] = [];
  /** Those of the seeded files that somebody has deleted. */
  const gone = new Set<string>();
  const isSeeded = (path: string) => path.startsWith('files/documents/') && !gone.has(path);

  async function upload(request: Request, url: URL) {
    // React Native's types of a form hold less than the platform's.
    const form = (await request.formData()) as unknown as Map<string, File | string>;
    const file = form.get('file');
    if (!file || typeof file === 'string') return failed('A file is missing.', 400);
    const fileId = randomUUID();
    const fileName = `${fileId.slice(0, 8)}-${file.name.replace(/[^\w.-]+/g, '-')}`;
    // A stored path is also the file's path on this server.
    const objectName = `files/${form.get('folderPath') ?? url.searchParams.get('folderPath') ?? 'others'}/${fileName}`;
    files.push({ fileId, fileName, objectName, content: await file.arrayBuffer(), type: file.type });
    const data = { fileId, fileName, objectName, cdnUrl: `${url.origin}/${objectName}` };
    return Response.json({ success: true, message: 'Uploaded.', data }, { status: 201 });
  }

  async function answer(request: Request, url: URL): Promise<Response> {
    const path = decodeURIComponent(url.pathname.slice(1));
    if (request.method === 'GET') {
      const stored = files.find((one) => one.objectName === path);
      if (stored) return typed(stored.content, stored.type);
      if (/^files\/(people|pictures)\//.test(path)) return typed(draw(path), 'image/png');
      // The school looks as the app draws it.
      const photo = /^files\/campus\/(school\d\.jpe?g)$/.exec(path)?.[1];
      if (photo) return typed(readFileSync(new URL(`../assets/${photo}`, import.meta.url)), 'image/jpeg');
      return isSeeded(path) ? typed(pdf, 'application/pdf') : failed('There is no such file.', 404);
    }
    if (!signedIn(request.headers.get('authorization'))) return failed('Unauthorized', 401);
    if (request.method === 'POST' && path === 'files/upload') return upload(request, url);
    const key = path.slice('files/'.length);
    const index = files.findIndex((one) => [one.fileId, one.fileName, one.objectName].includes(key));
    const seeded = decodeURIComponent(key);
    if (request.method !== 'DELETE' || (index < 0 && !isSeeded(seeded))) return failed('There is no such file.', 404);
    if (index < 0) gone.add(seeded);
    else files.splice(index, 1);
    return Response.json({ success: true, message: 'Deleted.' });
  }
  return { answer, holds: (path: string) => files.some((one) => one.objectName === path) };
}
