/*
 * Collects what the export of a chart needs from its frame, then loads the module that sends the
 * request.
 */
import type { View } from '#workspace/contract/view';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import { whenLoaded } from '../windows/failedModule';

export type ChartFrame = Pick<WidgetFrame, 'widgetId' | 'isEmail' | 'SEND_TO'> &
  Partial<Pick<WidgetFrame, 'viewMd'>> & { renderer?: Pick<View, 'store' | 'getExportContent'> };

/** Has the server make a document of a chart. */
export const exportHandler = {
  execute(portlet: ChartFrame, format: string): void {
    const { widgetId, viewMd, renderer, isEmail, SEND_TO } = portlet;
    // The drawing is taken before the module loads, so later changes on the screen do not reach
    // the document. A frame without a renderer sends empty content.
    const view = {
      widgetId,
      metadata: viewMd?.getViewMD(),
      standing: renderer?.store?.params,
      content: renderer?.getExportContent?.() ?? '',
    };
    // The caller takes the receivers away at once.
    const receivers = isEmail === 'Y' ? { SEND_TO } : {};
    void whenLoaded('The export of a chart', import('./exportChart'), ({ exportChart }) =>
      exportChart(format, view, receivers),
    );
  },
};
