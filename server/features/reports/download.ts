/*
 * Serves the file of a finished run as a PDF or CSV attachment. The run already holds its table,
 * so no orders are read here. An unknown id gives the page for a missing file, and a failed run a
 * page with its reason.
 */
import { forOwnWindows } from '../../core/sessions/signedOn';
import type { Answer } from '../../core/transport/answer';
import { csvFile } from '../../core/transport/csv';
import { html, notFound, page } from '../../core/transport/page';
import { pdfPage } from '../../core/transport/pdf';
import { libraryOf, type Run } from './library';

function fileOf({ id, definition, table }: Run): Answer {
  const { REPORT_NAME, REPORT_FORMAT } = definition;
  // Characters such as quotes would break the header, so they become underscores. Run 5002 of
  // `Large shipments` gives `Large shipments5002.pdf`.
  const name = `${REPORT_NAME.replace(/[^\w -]/g, '_')}${id}.${REPORT_FORMAT.toLowerCase()}`;
  const headers = { 'Content-Disposition': `attachment; filename="${name}"` };
  if (REPORT_FORMAT === 'PDF') {
    // The first row of the table holds the column names and is not a record.
    const body = pdfPage(REPORT_NAME, [`Records: ${table.length - 1}`]);
    return { type: 'application/pdf', body, headers };
  }
  return { type: 'text/csv; charset=utf-8', body: csvFile(table), headers };
}

/** Finds the file among the user's own runs. The folder and the name in the address don't matter. */
export const download = forOwnWindows(
  ({ fields }, context) => {
    const run = libraryOf(context).findRun(fields.TRANS_REF_NO_DOWNLOAD);
    if (!run) return notFound();
    return run.error ? page('This report has failed', html`<p>${run.error}</p>`) : fileOf(run);
  },
  page('You are not signed on', html`<p>Sign on to fetch a report.</p>`, 401),
);
