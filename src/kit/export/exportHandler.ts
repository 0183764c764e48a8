import { requestExport } from '#forms/exportServlet';
import type { View } from '#workspace/contract/view';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import { chartExportFields } from './exportFields';

export type ChartFrame = Pick<WidgetFrame, 'widgetId' | 'isEmail' | 'SEND_TO'> &
  Partial<Pick<WidgetFrame, 'viewMd'>> & { renderer?: Pick<View, 'store' | 'getExportContent'> };

/** Has the server make a document of a chart. */
export const exportHandler = {
  execute(portlet: ChartFrame, format: string): void {
    const { widgetId, viewMd, renderer, isEmail, SEND_TO } = portlet;
    const fields = chartExportFields(format, {
      widgetId,
      metadata: viewMd?.getViewMD(),
      standing: renderer?.store?.params,
      content: renderer?.getExportContent?.() ?? '',
    });
    requestExport({ ...fields, ...(isEmail === 'Y' && { SEND_TO }) });
  },
};
