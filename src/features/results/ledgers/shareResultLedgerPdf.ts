import { signInEnds } from '@/data/signIn';
import { sharePdf } from '@/platform/sharePdf';

type Cell = string | number | null | undefined;

export type ResultLedgerPdfRequest = {
  schoolName: string;
  title: string;
  subtitle: string;
  headers: readonly string[];
  rows: readonly (readonly Cell[])[];
  fileName: string;
};

const SIGNS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#039;' };
/** Writes a value into HTML. "<b>" becomes "&lt;b&gt;", so that it is shown as text. */
export const escapeHtml = (value: Cell) => String(value ?? '').replace(/[&<>"']/g, (sign) => SIGNS[sign]);

const STYLE = `
  @page { size: A4 landscape; margin: 9mm }
  body { margin: 0; font-family: Arial, sans-serif; color: #0f172a; -webkit-print-color-adjust: exact; print-color-adjust: exact }
  h1, h2, p { margin: 0; text-align: center }
  h1 { font-size: 18px }
  h2 { margin-top: 5px; font-size: 14px }
  p { margin-top: 3px; font-size: 9px }
  table { width: 100%; margin-top: 12px; border-collapse: collapse; font-size: 8px }
  tr { break-inside: avoid }
  th, td { padding: 4px; border: 1px solid #94a3b8; text-align: center }
  th { background: #1e40af; color: white }
  tbody tr:nth-child(even) { background: #f8fafc }`;

const row = (tag: 'th' | 'td', cells: readonly Cell[]) =>
  `<tr>${cells.map((cell) => `<${tag}>${escapeHtml(cell)}</${tag}>`).join('')}</tr>`;

/** The HTML page that becomes the PDF. */
const pageOf = ({ schoolName, title, subtitle, headers, rows }: ResultLedgerPdfRequest) => `<!doctype html>
<html>
<head><meta charset="utf-8"><style>${STYLE}</style></head>
<body>
<h1>${escapeHtml(schoolName)}</h1>
<h2>${escapeHtml(title)}</h2>
<p>${escapeHtml(subtitle)}</p>
<table>
<thead>${row('th', headers)}</thead>
<tbody>${rows.map((cells) => row('td', cells)).join('\n')}</tbody>
</table>
</body>
</html>`;

/** Makes a PDF of a ledger and offers it for sharing. Fails when it can't be made or shared. */
export const shareResultLedgerPdf = (request: ResultLedgerPdfRequest) =>
  sharePdf(pageOf(request), request.fileName, signInEnds());
