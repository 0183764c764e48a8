import { shownDate } from '#core/dates/typedDates';
import { clone } from '#core/values/copy';
import { isArray, isEmpty } from '#core/values/kinds';
import type { FormManager } from '../manager/formManager';
import type { ScreenRecord } from '../screenView/formScreenView';
import { FormExportManager } from './formExportManager';

type ExportedForm = Pick<
  FormManager,
  'screenView' | 'wrapper' | 'formTitle' | 'formLogo' | 'isEmail' | 'SEND_TO'
>;

/** Fields that change in the same turn as the call still get into the document. */
const pauseBeforeExport = 20;

/** Lists of files stay one list. All else becomes one text, unless it stands alone. */
function joinRows(shown: unknown[]): unknown {
  if (shown.length === 0) return '--';
  if (shown.length === 1) return shown[0];
  if (shown.every(isArray)) return shown.flat();
  return shown.map((value) => (isEmpty(value) ? '--' : String(value))).join(', ');
}

/** Returns a copy as the server takes it. A date field reports the stored text of its day. */
function printed(record: ScreenRecord): ScreenRecord {
  const copy = clone(record);
  for (const entry of Object.values(copy.SVC)) {
    if (!entry) continue;
    const { itemType, screenViewData, shownInRows = [screenViewData] } = entry;
    const isDate = itemType === 'wux-datefield';
    entry.screenViewData = joinRows(isDate ? shownInRows.map(shownDate) : shownInRows);
    delete entry.shownInRows;
  }
  return copy;
}

/** Takes the recipient off the form, or its next plain export would be mailed too. */
function takeRecipient(form: ExportedForm): Pick<ScreenRecord, 'isEmail' | 'SEND_TO'> {
  const { isEmail, SEND_TO } = form;
  form.isEmail = undefined;
  form.SEND_TO = undefined;
  return isEmail === 'Y' && SEND_TO ? { isEmail, SEND_TO } : {};
}

export function exportForm(form: ExportedForm, type: string, title?: string): void {
  const { screenView, wrapper } = form;
  const recipient = takeRecipient(form);
  screenView.updateWindowTitle(title || wrapper.getTitleAround?.() || form.formTitle || '');
  screenView.updateFormLogo(form.formLogo);
  // The record outlives a form that is closed during the pause.
  const record = screenView.getFormScreenView();
  setTimeout(
    () => new FormExportManager().formExport(type, { ...printed(record), ...recipient }),
    pauseBeforeExport,
  );
}
