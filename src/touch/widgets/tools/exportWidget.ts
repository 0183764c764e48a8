import type { RequestParams } from '#core/server/requestConfig';
import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import { postInNewWindow } from '#kit/document/frames/postInNewWindow';
import { printOwnRows } from '#kit/document/printing/printOwnRows';
import { gridExportFields } from '#kit/export/gridExportFields';
import { printRequest } from '#kit/printing/printRequest';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { Portlet } from '../portlet/portlet';

/** Returns the fields of the last request for records. A view that loads all records at once doesn't keep them. */
function standingRequest({ windowid, viewMD, mvConf, app }: Portlet): RequestParams {
  const { scope, extraParamsHandler } = app;
  const { store, extraParams } = mvConf?.viewObj ?? {};
  const handlers = { multiView: mvConf, scope, extraParamsHandler, extraParams };
  return (
    store?.params ??
    viewRequest(touchRequests.group, { widgetId: windowid, viewMd: viewMD, ...handlers })
  );
}

/** Requests a document from the server with the records that a widget shows. */
export function exportWidget(frame: Portlet, format: string): void {
  const { windowid: widgetId, fullMD: md } = frame;
  const fields = gridExportFields(format, { widgetId, md, standing: standingRequest(frame) });
  postInNewWindow(exportAddress(), withCsrfToken(fields));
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
