import { LOGGER } from '#core/log/logger';
import { exportHandler } from '../../export/exportHandler';

type Operation = 'exportToPDF' | 'exportToRTF' | 'exportToExcel' | 'exportToCSV';

/** Who gets the document, in place of the user. */
interface Mail {
  isEmail?: string;
  SEND_TO?: string;
}

type Chart = Parameters<typeof exportHandler.execute>[0];

export type ExportedView = Mail & { [operation in Operation]?: () => void } & {
  renderer?: { portlet?: Chart };
};

const formats: Record<string, { operation: Operation; chartFormat: string }> = {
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

export function exportView(view: ExportedView, isChart: boolean, type = 'PDF', mailTo?: string) {
  const name = type.toUpperCase();
  const format = Object.hasOwn(formats, name) ? formats[name] : undefined;
  const chart = isChart ? view.renderer?.portlet : undefined;
  if (!format) {
    const isPlanned = ['IMAGE', 'HTML'].includes(name);
    LOGGER.info(
      isPlanned
        ? ` file format: "${type}" is Not yet implemented.`
        : `Invalid / unsupported file format: "${type}"`,
    );
  } else if (chart) {
    withMail(chart, mailTo, () => exportHandler.execute(chart, format.chartFormat));
  } else withMail(view, mailTo, () => view[format.operation]?.());
}
