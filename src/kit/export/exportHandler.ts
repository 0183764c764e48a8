import { joinAddress } from '#core/paths/join';
import { publish } from '#core/registries/publish';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ExportAnswer, showExportFailure, showExportResult } from '#forms/exportResult';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { chartExportFields } from './exportFields';

/** The frame of a chart widget. */
interface ChartPortlet {
  widgetId: string;
  viewMd?: WidgetMetadata;
  renderer?: { store?: { params?: RequestParams }; getExportContent?(): string };
  /** "Y" sends the document to the receivers. */
  isEmail?: string;
  SEND_TO?: string;
}

/** Has the server make a document of a chart. */
export const exportHandler = {
  execute(portlet: ChartPortlet, format: string): void {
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
      success: (answer) => showExportResult(answer as ExportAnswer),
      failure: showExportFailure,
    });
  },
};

publish('vq.app.exportHandler', exportHandler);
