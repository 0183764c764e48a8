/*
 * Runs the refresh, print and export buttons of a widget's frame on the view inside it. The id of
 * the button picks an operation. A view that has a method of that name does the work itself, and a
 * chart without one goes to the export handler. The result tells the caller whether anything was
 * started.
 */
import { isFunction } from '#core/values/kinds';
import type { ExportOperation, View } from '#workspace/contract/view';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import { exportHandler } from '../../export/exportHandler';

type Operation = ExportOperation | 'print';

export type ToolView = Pick<
  View,
  Operation | 'refresh' | 'reloadData' | 'store' | 'getExportContent'
>;

type ToolFrame = Pick<WidgetFrame, 'widgetId' | 'viewMd'> & { renderer?: ToolView };

/** Charts are no lists: the server makes documents of them. */
const documentTools: Record<string, { operation: Operation; chartFormat?: string }> = {
  portlet_excelTool: { operation: 'exportToExcel', chartFormat: 'XLS' },
  portlet_pdfTool: { operation: 'exportToPDF', chartFormat: 'PDF' },
  portlet_csvTool: { operation: 'exportToCSV', chartFormat: 'CSV' },
  portlet_rtfTool: { operation: 'exportToRTF' },
  portlet_printTool: { operation: 'print', chartFormat: 'PRINT' },
};

export const viewToolIds = ['portlet_refreshTool', ...Object.keys(documentTools)];

function refresh({ viewMd, renderer }: ToolFrame): boolean {
  // A view with only reloadData is refreshed this way if it is a chart. Any other gets false.
  if (isFunction(renderer?.refresh)) renderer.refresh();
  else if (viewMd.isChartView() && isFunction(renderer?.reloadData)) renderer.reloadData();
  else return false;
  return true;
}

/** Does what the tool is for. Returns false for a view that cannot. */
export function runViewTool(toolId: string, frame: ToolFrame): boolean {
  const tool = documentTools[toolId];
  // Any id without an entry above lands here, so an unknown id refreshes too.
  if (!tool) return refresh(frame);
  const { operation, chartFormat } = tool;
  const { renderer } = frame;
  if (isFunction(renderer?.[operation])) {
    // A property view can be printed but not exported, even where it has the method.
    if (operation !== 'print' && frame.viewMd.getViewType() === 'PROPERTY') return false;
    renderer[operation]();
    return true;
  }
  // RTF has no chart format, so a chart without its own exportToRTF gets false.
  if (!chartFormat || !frame.viewMd.isChartView()) return false;
  exportHandler.execute(frame, chartFormat);
  return true;
}
