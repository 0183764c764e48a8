import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import type { FormManager } from '#forms/manager/formManager';
import { gridExportFields } from '#kit/export/gridExportFields';
import { postForDocument } from '#kit/files/postForDocument';
import { printOwnRows } from '#kit/files/printing/printOwnRows';
import { printRequest } from '#kit/printing/printRequest';
import { viewTitle } from '#kit/widgets/frame/frameFields';
import type { Portlet } from '../portlet/portlet';
import { exportedList, standingRequest } from './standingRequest';

/**
 * Has the form of a widget make a document of itself, since the server doesn't know what the user has
 * entered. Returns false if the widget shows no form.
 */
function exportForm({ mvConf, fullMD }: Portlet, type: 'PDF' | 'HTML'): boolean {
  const form = mvConf?.getFormManager() as FormManager | undefined;
  form?.exportForForms(type, viewTitle(fullMD));
  return form !== undefined;
}

/**
 * Requests a document from the server with the records that a widget shows. The server makes only one
 * kind of document from a form, whatever the format.
 */
export function exportWidget(frame: Portlet, format: string): void {
  if (exportForm(frame, 'PDF')) return;
  const fields = gridExportFields(format, exportedList(frame));
  postForDocument(exportAddress(), withCsrfToken(fields));
}

/** Prints a form, or all records that a list shows page by page. Rejects when they can't be loaded. */
export async function printWidget(frame: Portlet): Promise<void> {
  if (exportForm(frame, 'HTML')) return;
  const { fullMD, mvConf } = frame;
  const view = mvConf?.viewObj;
  if (view?.print) {
    view.print();
    return;
  }
  const { start: _start, limit: _limit, ...fields } = printRequest(standingRequest(frame));
  await printOwnRows({ md: fullMD.md, viewId: fullMD.getViewId() }, fields);
}
