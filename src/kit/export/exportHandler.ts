import { joinAddress } from '#core/paths/join';
import { publish } from '#core/registries/publish';
import { ajax } from '#core/server/ajax';
import { type ExportAnswer, showExportFailure, showExportResult } from '#forms/exportResult';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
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
    ajax({
      url: joinAddress(workspaceMetadata.getContextRoot(), preferences.getexportServletPath()),
      params: { ...fields, ...(isEmail === 'Y' && { SEND_TO }) },
      failureMessage: false,
      timeout: 0,
      success: (answer) => showExportResult(answer as ExportAnswer),
      failure: showExportFailure,
    });
  },
};

publish('vq.app.exportHandler', exportHandler);
