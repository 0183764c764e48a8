import { LOGGER } from '#core/log/logger';
import type { ExportOperation, Mail, View } from '#workspace/contract/view';
import type { ChartFrame } from '../../export/exportHandler';
import { exportHandler } from '../../export/exportHandler';

type ExportedView = Pick<View, keyof Mail | ExportOperation>;

const formats: Record<string, { operation: ExportOperation; chartFormat: string }> = {
  PDF: { operation: 'exportToPDF', chartFormat: 'PDF' },
  RTF: { operation: 'exportToRTF', chartFormat: 'RTF' },
  EXCEL: { operation: 'exportToExcel', chartFormat: 'XLS' },
  CSV: { operation: 'exportToCSV', chartFormat: 'CSV' },
};

/** The mark must not stay: the user's next export would go to the same people. */
function withMail(source: Mail, receivers: string | undefined, run: () => void): void {
  if (receivers) Object.assign(source, { isEmail: 'Y', SEND_TO: receivers });
  try {
    run();
  } finally {
    if (receivers) Object.assign(source, { isEmail: '', SEND_TO: '' });
  }
}

/** Tells a developer that no widget exports to a format. */
export function refuseFormat(type: string, planned = ['IMAGE', 'HTML']): void {
  LOGGER.info(
    planned.includes(type.toUpperCase())
      ? ` file format: "${type}" is Not yet implemented.`
      : `Invalid / unsupported file format: "${type}"`,
  );
}

/** The server exports a chart through its frame, and a list exports itself. */
export function exportView(view: ExportedView, chart?: ChartFrame, type = 'PDF', mailTo?: string) {
  const name = type.toUpperCase();
  const format = Object.hasOwn(formats, name) ? formats[name] : undefined;

  if (!format) refuseFormat(type);
  else if (chart) {
    withMail(chart, mailTo, () => exportHandler.execute(chart, format.chartFormat));
  } else withMail(view, mailTo, () => view[format.operation]?.());
}
