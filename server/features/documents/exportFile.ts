import { forOwnWindows } from '../../core/sessions/signedOn';
import type { Answer } from '../../core/transport/answer';
import { csvFile } from '../../core/transport/csv';
import { html, notFound, page, signOnFirst } from '../../core/transport/page';
import { pdfPage } from '../../core/transport/pdf';
import type { SampleRequest } from '../../core/transport/request';
import { textOf } from './lines';
import { type RecordTable, recordTable } from './recordTable';

/** Returns true for a browser that will show the document itself. The app's own requests accept any type of answer. */
export const isFromForm = ({ headers }: SampleRequest): boolean =>
  headers.accept?.includes('text/html') === true;

const row = (cells: string[]) => html`<tr>${cells.map((cell) => html`<td>${cell}</td>`)}</tr>`;

const printedPage = ({ title, heads, cells }: RecordTable): Answer =>
  page(
    title,
    html`<table>
<thead><tr>${heads.map((head) => html`<th>${head}</th>`)}</tr></thead>
<tbody>${cells.map(row)}</tbody>
</table>
<script>addEventListener('load', () => print())</script>`,
  );

/** Makes a file, or a page that prints itself, from the records of a view. */
export const exportFile = forOwnWindows(({ fields }, context) => {
  // A file has all records, not only those of the page on the screen.
  const found = recordTable({ ...fields, start: '', limit: '' }, context);
  if (!found) return notFound();
  const { VIEW_DISPLAY_NM, WID_BUNDLE_KEY } = fields;
  const title = VIEW_DISPLAY_NM && textOf(VIEW_DISPLAY_NM, WID_BUNDLE_KEY, context);
  const table = { ...found, title: title || found.title };
  if (fields.EXPORT_FORMAT === 'IMAGE') return printedPage(table);
  const isCsv = /^(VECTOR)?(CSV|XLS)$/.test(fields.EXPORT_FORMAT ?? '');
  const name = encodeURIComponent(`${table.title}.${isCsv ? 'csv' : 'pdf'}`);
  const lines = [table.heads, ...table.cells].map((cells) => cells.join(', '));
  return {
    type: isCsv ? 'text/csv; charset=utf-8' : 'application/pdf',
    body: isCsv
      ? csvFile([[table.title], table.heads, ...table.cells])
      : pdfPage(table.title, lines),
    headers: {
      'Content-Disposition': `${isCsv ? 'attachment' : 'inline'}; filename*=UTF-8''${name}`,
    },
  };
}, signOnFirst);
