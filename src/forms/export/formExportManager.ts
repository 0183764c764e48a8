import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { exportAddress, type MailEnd, requestExport, withCsrfToken } from '../exportServlet';
import type { EmbeddedWidget, ScreenRecord } from '../screenView/formScreenView';
import { outlets } from './outlets';

/** Only documents of these types contain the widgets of a form. */
const typesWithWidgets = ['PDF', 'HTML'];

/** If the export of a widget fails or gets no answer in time, it has no file, and the form's export continues. */
function exportWidgets([widget, ...others]: EmbeddedWidget[], done: () => void): void {
  const fields = widget?.exportParams?.[0];
  if (!widget) done();
  else if (isEmpty(fields)) exportWidgets(others, done);
  else {
    ajax({
      url: exportAddress(),
      params: { ...fields },
      failureMessage: false,
      success(answer) {
        widget.exportFileName = (answer as { FilePath?: string }).FilePath;
      },
      complete: () => exportWidgets(others, done),
    });
  }
}

function exportFields(type: string, record: ScreenRecord): RequestParams {
  const { isEmail, SEND_TO } = record;
  return {
    PAGE_CODE_TYPE: 'EXPORT_FORM_ACTION',
    PRODUCT_NAME: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_ACTION: 'EXPORT_FORM_ACTION',
    EXPORT_FORMAT: `FORM${type}`,
    EXPORT_DATA: encode(record),
    ...(isEmail === 'Y' && SEND_TO && { IS_EMAIL: 'Y', SEND_TO }),
  };
}

/** Returns a promise if the phone has to wait for the document. */
function send(type: string, record: ScreenRecord, end?: MailEnd): Promise<unknown> | undefined {
  const fields = exportFields(type, record);
  if (needs.isHybrid && type === 'HTML') outlets.print?.(exportAddress(), withCsrfToken(fields));
  else if (record.isEmail === 'Y') requestExport(fields, end);
  else return outlets.postForDocument?.(exportAddress(), withCsrfToken(fields));
}

/**
 * The forms whose documents are on their way, as text. After a second tap, the widgets would have new files, and the
 * request would seem to be another one.
 */
const awaited = new Set<string>();

/**
 * Has the server create one document of a form: first of its widgets, and then of the whole form.
 */
export class FormExportManager {
  formExport(type: string, record?: ScreenRecord, end?: MailEnd): void {
    if (isEmpty(record)) return;
    const id = type + encode(record);
    if (awaited.has(id)) {
      end?.(false);
      return;
    }
    awaited.add(id);
    const widgets = typesWithWidgets.includes(type) ? record.widgetIds : [];
    exportWidgets(widgets, async () => {
      try {
        await runSafely(() => send(type, record, end));
      } finally {
        awaited.delete(id);
      }
    });
  }
}

publish('vq.form.FormExportManager', FormExportManager);
