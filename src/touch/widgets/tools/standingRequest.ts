import type { RequestParams } from '#core/server/requestConfig';
import type { ExportedList } from '#kit/export/gridExportFields';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { Portlet } from '../portlet/portlet';

/** Returns the fields of the last request for records. A view that loads all records at once doesn't keep them. */
export function standingRequest({ windowid, viewMD, mvConf, app }: Portlet): RequestParams {
  const { scope, extraParamsHandler } = app;
  const { store, extraParams } = mvConf?.viewObj ?? {};
  const handlers = { multiView: mvConf, scope, extraParamsHandler, extraParams };
  return (
    store?.params ??
    viewRequest(touchRequests.records, { widgetId: windowid, viewMd: viewMD, ...handlers })
  );
}

/** Returns what an export of the widget needs. */
export const exportedList = (frame: Portlet): ExportedList => ({
  widgetId: frame.windowid,
  md: frame.fullMD,
  standing: standingRequest(frame),
});
