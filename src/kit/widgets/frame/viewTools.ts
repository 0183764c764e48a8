import type { RequestParams } from '#core/server/requestConfig';
import { isFunction } from '#core/values/kinds';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { exportHandler } from '../../export/exportHandler';

type Operation = 'exportToExcel' | 'exportToPDF' | 'exportToCSV' | 'exportToRTF' | 'print';

/** What views may offer to the tools of their frame. */
export type ToolView = { [operation in Operation | 'refresh' | 'reloadData']?: () => void } & {
  /** For the documents that the server makes of charts. */
  store?: { params?: RequestParams };
  getExportContent?(): string;
  listViewMD?: { FLD_VIEW_TYPE?: string; viewMD?: { FLD_VIEW_TYPE?: string } };
};

interface ToolFrame {
  widgetId: string;
  viewMd: WidgetMetadata;
  renderer?: ToolView;
}

/** Charts are no lists: the server makes documents of them. */
const documentTools: Record<string, { operation: Operation; chartFormat?: string }> = {
  portlet_excelTool: { operation: 'exportToExcel', chartFormat: 'XLS' },
  portlet_pdfTool: { operation: 'exportToPDF', chartFormat: 'PDF' },
  portlet_csvTool: { operation: 'exportToCSV', chartFormat: 'CSV' },
  portlet_rtfTool: { operation: 'exportToRTF' },
  portlet_printTool: { operation: 'print', chartFormat: 'PRINT' },
};

export const viewToolIds = ['portlet_refreshTool', ...Object.keys(documentTools)];

const isPropertyList = ({ listViewMD }: ToolView): boolean =>
  (listViewMD?.viewMD ?? listViewMD)?.FLD_VIEW_TYPE === 'PROPERTY';

function refresh({ viewMd, renderer }: ToolFrame): boolean {
  if (isFunction(renderer?.refresh)) renderer.refresh();
  else if (viewMd.isChartView() && isFunction(renderer?.reloadData)) renderer.reloadData();
  else return false;
  return true;
}

/** Does what the tool is for. Answers false for a view that cannot. */
export function runViewTool(toolId: string, frame: ToolFrame): boolean {
  const tool = documentTools[toolId];
  if (!tool) return refresh(frame);
  const { operation, chartFormat } = tool;
  const { renderer } = frame;
  if (isFunction(renderer?.[operation])) {
    if (operation !== 'print' && isPropertyList(renderer)) return false;
    renderer[operation]();
    return true;
  }
  if (!chartFormat || !frame.viewMd.isChartView()) return false;
  exportHandler.execute(frame, chartFormat);
  return true;
}
