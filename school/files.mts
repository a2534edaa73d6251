// The file service. Uploaded files stay in memory, and the portraits of the school's people are drawn when somebody asks for them.
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { crc32, deflateSync } from 'node:zlib';
import { chance } from './data.mts';

const SIDE = 96;
const GROUNDS = ['dbeafe', 'fef3c7', 'dcfce7', 'f3e8ff', 'ffe4e6', 'cffafe'];
const CLOTHES = ['1e3a8a', '7c2d12', '14532d', '581c87', '9f1239', '155e75'];
const HAIRS = ['1c1917', '292524', '44403c'];
const SKINS = ['e8b68a', 'd19b6c', 'b97f52'];

/** Draws a portrait as a PNG: ellipses from back to front, in colours that follow from the file's name. */
function draw(name: string) {
  const pick = (colors: string[]) => Buffer.from(colors[chance(`${name} ${colors}`, colors.length)] ?? '', 'hex');
  const [hair, skin] = [pick(HAIRS), pick(SKINS)];
  const length = chance(`${name} long or short`, 2) * 0.1;
  const shapes: [x: number, y: number, width: number, height: number, Buffer][] = [
    [0.5, 0.5, 2, 2, pick(GROUNDS)],
    [0.5, 0.4 + length, 0.22, 0.25 + length, hair],
    [0.5, 1.06, 0.4, 0.34, pick(CLOTHES)],
    [0.5, 0.7, 0.08, 0.12, skin],
    [0.5, 0.46, 0.17, 0.21, skin],
  ];
  // Each row of a PNG begins with a byte for its filter.
  const rows = Buffer.alloc(SIDE * (1 + SIDE * 3));
  for (let y = 0; y < SIDE; y++)
    for (let x = 0; x < SIDE; x++)
      for (const [left, top, width, height, color] of shapes) {
        const distance = Math.hypot((x / SIDE - left) / width, (y / SIDE - top) / height);
        // A pixel at the edge of a shape is mixed with what lies behind it, so that the edge is smooth.
        const share = Math.min(1, (1 - distance) * Math.min(width, height) * SIDE + 0.5);
        const at = y * (1 + SIDE * 3) + 1 + x * 3;
        for (let part = 0; part < 3 && share > 0; part++)
          rows[at + part] = (rows[at + part] ?? 0) * (1 - share) + (color[part] ?? 0) * share;
      }
  const part = (type: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(type), data]);
    const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    check.writeUInt32BE(crc32(body));
    return Buffer.concat([length, body, check]);
  };
  const head = Buffer.from([0, 0, 0, SIDE, 0, 0, 0, SIDE, 8, 2, 0, 0, 0]);
  const pixels = deflateSync(rows);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    part('IHDR', head),
    part('IDAT', pixels),
    part('IEND', Buffer.alloc(0)),
  ]);
}

/** An empty page. It stands for every document that the school begins with. */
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
  /** The paths of deleted documents that the school began with. */
  const gone = new Set<string>();
  const isSeeded = (path: string) => path.startsWith('files/documents/') && !gone.has(path);

  async function upload(request: Request, url: URL) {
    // React Native's type of a form lacks `get`, which Node's form has.
    const form = (await request.formData()) as unknown as Map<string, File | string>;
    const file = form.get('file');
    if (!file || typeof file === 'string') return failed('A file is missing.', 400);
    const fileId = randomUUID();
    const fileName = `${fileId.slice(0, 8)}-${file.name.replace(/[^\p{L}\p{M}\p{N}_.-]+/gu, '-')}`;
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
      if (path.startsWith('files/people/')) return typed(draw(path), 'image/png');
      // Photos of the school come from the app's own assets.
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
  /** The attachments of a record, which stores only the ids of its files. */
  const attached = (fileIds: string[]) =>
    files
      .filter((one) => fileIds.includes(one.fileId))
      .sort((one, other) => fileIds.indexOf(one.fileId) - fileIds.indexOf(other.fileId))
      .map(({ fileId, fileName, objectName, type }) => ({
        attachmentId: `attachment-${fileId}`,
        fileId,
        fileUrl: `/${objectName}`,
        fileName,
        mimeType: type,
      }));
  return { answer, attached, holds: (path: string) => files.some((one) => one.objectName === path) };
}
