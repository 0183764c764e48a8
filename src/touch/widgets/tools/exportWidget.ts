import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import { postInNewWindow } from '#kit/document/frames/postInNewWindow';
import { printOwnRows } from '#kit/document/printing/printOwnRows';
import { gridExportFields } from '#kit/export/gridExportFields';
import { printRequest } from '#kit/printing/printedRows';
import type { Portlet } from '../portlet/portlet';

/** Has the server make a document with the records that a widget shows. */
export function exportWidget({ windowid, fullMD, mvConf }: Portlet, format: string): void {
  const standing = mvConf?.viewObj?.store?.params;
  const fields = gridExportFields(format, { widgetId: windowid, md: fullMD, standing });
  postInNewWindow(exportAddress(), withCsrfToken(fields));
}

/** Prints all records that the list would show page by page. Rejects when they can't be loaded. */
export async function printWidget({ fullMD, mvConf }: Portlet): Promise<void> {
  const view = mvConf?.viewObj;
  if (view?.print) {
    view.print();
    return;
  }
  const { start: _start, limit: _limit, ...fields } = printRequest(view?.store?.params ?? {});
  await printOwnRows({ md: fullMD.md, viewId: fullMD.getViewId() }, fields);
}
