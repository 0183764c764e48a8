import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import { postForDocument } from '#kit/document/files/postForDocument';
import { printOwnRows } from '#kit/document/printing/printOwnRows';
import { gridExportFields } from '#kit/export/gridExportFields';
import { printRequest } from '#kit/printing/printRequest';
import type { Portlet } from '../portlet/portlet';
import { exportedList, standingRequest } from './standingRequest';

/** Requests a document from the server with the records that a widget shows. */
export function exportWidget(frame: Portlet, format: string): void {
  const fields = gridExportFields(format, exportedList(frame));
  postForDocument(exportAddress(), withCsrfToken(fields));
}

/** Prints all records that the list shows page by page. Rejects when they can't be loaded. */
export async function printWidget(frame: Portlet): Promise<void> {
  const { fullMD, mvConf } = frame;
  const view = mvConf?.viewObj;
  if (view?.print) {
    view.print();
    return;
  }
  const { start: _start, limit: _limit, ...fields } = printRequest(standingRequest(frame));
  await printOwnRows({ md: fullMD.md, viewId: fullMD.getViewId() }, fields);
}
