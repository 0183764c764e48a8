import { showDialog } from '#core/dialogs/dialog';
import { holdForAnswer, isBeingSent } from '#core/leaving/sentParts';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isEmpty } from '#core/values/kinds';
import { FormManager } from '#forms/manager/formManager';
import { viewOf } from '#forms/submission/standingForms';
import { ReportActions } from '../actions/reportActions';
import { textOf } from '../dialogs';
import { settingsOf } from '../records';
import { frequencyOf, startValues } from './frequencies';
import { scheduleFormId, showSchedule } from './scheduleListener';

declare global {
  interface VqRoot {
    reportForm: { callScheduleReport: typeof callScheduleReport };
  }
}

const width = 1100;

/** Marks invalid and missing values. A weekly or monthly schedule needs its day. */
function isComplete(form: FormManager): boolean {
  if (!form.isInitialized) return false;
  const isValid = form.isFormValid();
  const { dayField } = frequencyOf(form.getModelData());
  if (!dayField || !isEmpty(form.model.getValue(dayField))) return isValid;
  form.markInvalid(dayField, format(textOf('ERR_MANDATORY'), form.findField(dayField)?.elemLabel));
  return false;
}

function askToCancel(onYes: () => void): void {
  const question = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: frameworkText('LBL_CONFIRM_CANCEL_SCHEDULE_REPORT_TITLE'),
    message: textOf('LBL_CONFIRM_CANCELE_SCHEDULE_REPORT'),
  };
  showDialog(question, onYes);
}

/** Opens the window in which the user sets how often a saved report runs. */
export function callScheduleReport(reportId: string | undefined, definition: FormManager): void {
  const settings = settingsOf(definition);
  LOGGER.info('SCHEDULE DTA', settings);
  const start = startValues(definition.getModelData(), settings, reportId);
  const form = new FormManager({ formId: scheduleFormId, modelData: { ...start } });
  const close = () => {
    scheduleWindow.close();
    form.destroy();
  };
  const save = () => {
    if (isComplete(form)) new ReportActions().saveAndScheduleReportDefinition(form, { close });
  };
  const cancel = () => {
    const view = viewOf(form);
    if (!isBeingSent(view)) askToCancel(close);
    else if (!holdForAnswer(view)) close();
  };
  const reset = () => {
    form.reset();
    // Restoring a frequency clears the day fields, even those restored before it, so they are set again.
    showSchedule(form, start);
  };
  const scheduleWindow = new vq.Window({
    title: frameworkText('LBL_REPORT_SCHEDULE') || frameworkText('LBL_LOADING'),
    width,
    minWidth: width,
    autoHeight: true,
    autoScroll: true,
    plain: true,
    // Cancel asks a question, which a close button would skip.
    closeInd: false,
    items: form.getFormView(),
    buttonAlign: 'left',
    buttons: [
      { text: textOf('LBL_SAVE_SCHEDULE'), cls: 'portal_pos_btn', handler: save },
      '->',
      { text: textOf('LBL_RESET'), cls: 'portal_neg_btn', handler: reset },
      { text: textOf('LBL_CANCEL'), cls: 'portal_neg_btn', handler: cancel },
    ],
  });
  scheduleWindow.show();
  // Otherwise the window would stay over the next workspace when the user goes back.
  definition.own(close);
}

publish('vq.reportForm.callScheduleReport', callScheduleReport);
