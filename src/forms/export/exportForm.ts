import type { MailEnd } from '../exportServlet';
import { drawAllRows } from '../manager/findField';
import type { FormManager } from '../manager/formManager';
import type { ScreenRecord } from '../screenView/formScreenView';
import { FormExportManager } from './formExportManager';
import { printedRecord } from './printedRecord';
import { reportWidgets } from './shownWidgets';
import { reportShutTabs } from './shutTabs';

type ExportedForm = Pick<
  FormManager,
  | 'screenView'
  | 'wrapper'
  | 'formTitle'
  | 'formLogo'
  | 'isEmail'
  | 'SEND_TO'
  | 'formData'
  | 'findField'
  | 'model'
>;

/** The document also contains the changes of fields that are made in the same turn as the call. */
const pauseBeforeExport = 20;

/** Removes the recipient from the form. Otherwise its next plain export would be mailed too. */
function takeRecipient(form: ExportedForm): Pick<ScreenRecord, 'isEmail' | 'SEND_TO'> {
  const { isEmail, SEND_TO } = form;
  form.isEmail = undefined;
  form.SEND_TO = undefined;
  return isEmail === 'Y' && SEND_TO ? { isEmail, SEND_TO } : {};
}

export function exportForm(form: ExportedForm, type: string, title?: string, end?: MailEnd): void {
  const { screenView, wrapper } = form;
  const recipient = takeRecipient(form);
  screenView.updateWindowTitle(title || wrapper.getTitleAround?.() || form.formTitle || '');
  screenView.updateFormLogo(form.formLogo);
  // Fields report what they show when they are drawn.
  drawAllRows(form);
  reportShutTabs(form);
  reportWidgets(form);
  // The record is still there if the form is closed during the pause.
  const record = screenView.getFormScreenView();
  setTimeout(
    () => new FormExportManager().formExport(type, { ...printedRecord(record), ...recipient }, end),
    pauseBeforeExport,
  );
}
