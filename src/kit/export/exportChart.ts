import { requestExport } from '#forms/exportServlet';
import { chartExportFields, type ExportedView } from './exportFields';

/** Has the server make a document of a chart, and send it if there are receivers. */
export function exportChart(format: string, view: ExportedView, receivers: object): void {
  requestExport({ ...chartExportFields(format, view), ...receivers });
}
