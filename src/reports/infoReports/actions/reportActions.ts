import { MessageBus } from '#core/bus/messageBus';
import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { loadReportEmptyApp, loadReportFormApp } from '../apps/formPlace';
import { refreshGeneratedReportWidget } from '../apps/reloading';
import { confirmation, showError, textOf } from '../dialogs';
import {
  type AvailableReport,
  type GeneratedReport,
  type MenuContext,
  subjectOf,
} from '../records';
import { topics } from '../topics';
import { actions, envelope, type ReportAction } from './actionTable';
import { answerIn, isRefusal, messageOf, type ReportAnswer, withSimulationNote } from './answers';
import { downloadAddress } from './downloadAddress';

type AnswerHandler = (answer: ReportAnswer) => void;
type FailureHandler = (request: XMLHttpRequest) => void;
type Codes = [product?: string, subProduct?: string, functionCode?: string];

interface ActionCall {
  /** The request takes its codes from this form. It sends nothing else until the request has ended. */
  fmObj?: FormManager;
  INPUT_ACTION?: string;
  ADDITIONAL_PARAMS?: RequestParams;
  SUCCESS_HANDLER?: AnswerHandler;
  FAILURE_HANDLER?: FailureHandler;
}

/** These follow a good answer: one at once, the other with the user's OK. */
interface NextSteps {
  onAnswer?: AnswerHandler;
  onOk?: AnswerHandler;
}

const statusTitle = 'LBL_REPORT_STATUS';

const sendingForms = new WeakSet<FormManager>();

export const isSending = (form: FormManager): boolean => sendingForms.has(form);

const codesFrom = ([REPORT_PROD_CODE, REPORT_SUB_PROD_CODE, REPORT_FUNC_CODE]: Codes) => ({
  REPORT_PROD_CODE,
  REPORT_SUB_PROD_CODE,
  REPORT_FUNC_CODE,
});

function publishAll(names: string[] = []): void {
  for (const name of names) MessageBus.publish(name);
}

/** Another report may have taken the place of a form that has ended, and must stay open. */
function leave(form?: FormManager): void {
  if (form && !form.hasEnded) MessageBus.publish(topics.closeForm);
}

/** The dialog has no other way out than OK, since the next steps depend on it. */
function showAnswer(answer: ReportAnswer, titleKey: string, message: string, onOk?: AnswerHandler) {
  const dialogType = isRefusal(answer) ? 'ERROR' : 'MESSAGE';
  const config = { dialogType, title: textOf(titleKey), message, closeInd: false };
  showDialog(config, () => onOk?.(answer));
}

/** Carries out the server's actions on reports, and tells the user and the lists of the outcome. */
export class ReportActions {
  readonly loadReportFormApp = loadReportFormApp;
  readonly loadReportEmptyApp = loadReportEmptyApp;

  saveReportDefinition(form: FormManager, isBeforeSchedule = false): void {
    if (!isBeforeSchedule) {
      this.sendForm(actions.save, form);
      return;
    }
    this.sendForm(actions.save, form, {
      // The form stays open, and its next save must not make a second report.
      onAnswer: ({ reportId }) => isEmpty(reportId) || form.model.setValue('REPORT_ID', reportId),
      onOk: form.whileAlive(({ reportId }) => vq.reportForm.callScheduleReport(reportId, form)),
    });
  }

  saveRunreportDefinition(form: FormManager): void {
    this.sendForm(actions.saveAndRun, form);
  }

  runReportDefinition(form: FormManager): void {
    this.sendForm(actions.run, form);
  }

  saveAndScheduleReportDefinition(form: FormManager, scheduleWindow: { close(): void }): void {
    // The user may have left the window, and opened another report, before the answer came.
    const onOk = form.whileAlive(() => {
      scheduleWindow.close();
      MessageBus.publish(topics.closeForm);
    });
    this.sendForm(actions.schedule, form, { onOk });
  }

  deleteReportDefinition(
    REPORT_ID: string,
    product?: string,
    subProduct?: string,
    functionCode?: string,
    IS_SCHEDULED?: string,
  ): void {
    this.deleteReport({
      REPORT_ID,
      ...codesFrom([product, subProduct, functionCode]),
      IS_SCHEDULED,
    });
  }

  /** Asks first. A form that shows the report goes with it. */
  deleteReport(report: AvailableReport, form?: FormManager): void {
    const isScheduled = report.IS_SCHEDULED === 'Y';
    const key = isScheduled ? 'CONFIRM_MSG_SCHEDULE_REPORT_DELETE' : 'CONFIRM_MSG_REPORT_DELETE';
    showDialog(confirmation(textOf(key)), () =>
      this.send(actions.delete, { ...report }, { onOk: () => leave(form) }, form),
    );
  }

  /** A run that was refused may have left a row too, so the list reloads after any answer. */
  startRunNow(REPORT_INSTANCE_ID?: string, ...codes: Codes): void {
    const { textKey } = actions.runNow;
    this.request(actions.runNow, { REPORT_INSTANCE_ID, ...codesFrom(codes) }, (answer) => {
      refreshGeneratedReportWidget();
      const started = `${textOf(`${textKey}_SUCCESS`)} ${htmlEncode(answer.REPORT_INSTANCE_ID)}`;
      showAnswer(answer, statusTitle, messageOf(answer, started, textOf(`${textKey}_FAILURE`)));
    });
  }

  getDownloadReport(instanceId: string, context: MenuContext<GeneratedReport>): void {
    vq.openNewWindow?.(downloadAddress(instanceId, subjectOf(context)), 'helpwin');
  }

  doAjaxCall(call: ActionCall): void {
    const { fmObj: form, INPUT_ACTION, SUCCESS_HANDLER } = call;
    if (!INPUT_ACTION || (form && isSending(form))) return;
    if (form) sendingForms.add(form);
    ajax({
      params: { ...envelope(INPUT_ACTION, form?.getModelData() ?? {}), ...call.ADDITIONAL_PARAMS },
      needsBody: true,
      success: (answer) => SUCCESS_HANDLER?.(Object(answer)),
      // The failure handler's dialog takes the place of the general error window.
      invokeFailure: () => !call.FAILURE_HANDLER,
      failure: call.FAILURE_HANDLER,
      complete: () => form && sendingForms.delete(form),
    });
  }

  /** A refusal that gives no reason shows the failure text that belongs to the message. */
  defaultSuccessHandler(titleKey: string, messageKey: string, onOk?: AnswerHandler): AnswerHandler {
    const failure = textOf(messageKey.replace(/(_SUCCESS)?$/, '_FAILURE'));
    return (answer) =>
      showAnswer(answer, titleKey, messageOf(answer, textOf(messageKey), failure), onOk);
  }

  defaultErrorHandler(titleKey: string, messageKey: string): FailureHandler {
    return (request) => {
      const message = withSimulationNote(answerIn(request), textOf(messageKey));
      this.showErrorDialog(textOf(titleKey), message);
    };
  }

  showErrorDialog(title: string, message: string): void {
    showError(message, title);
  }

  private sendForm(action: ReportAction, form: FormManager, steps?: NextSteps): void {
    this.send(action, form.getModelData(), steps ?? { onOk: () => leave(form) }, form);
  }

  private send(action: ReportAction, values: ModelData, steps: NextSteps, form?: FormManager) {
    const show = this.defaultSuccessHandler(statusTitle, `${action.textKey}_SUCCESS`, (answer) => {
      if (isRefusal(answer)) return;
      steps.onOk?.(answer);
      publishAll(action.onOk);
    });
    const takeAnswer: AnswerHandler = (answer) => {
      show(answer);
      if (isRefusal(answer)) return;
      steps.onAnswer?.(answer);
      publishAll(action.onAnswer);
    };
    this.request(action, values, takeAnswer, form);
  }

  private request(
    { verb, body, textKey }: ReportAction,
    values: ModelData,
    takeAnswer: AnswerHandler,
    form?: FormManager,
  ): void {
    this.doAjaxCall({
      fmObj: form,
      INPUT_ACTION: verb,
      ADDITIONAL_PARAMS: { ...envelope(verb, values), ...body(values) },
      SUCCESS_HANDLER: takeAnswer,
      FAILURE_HANDLER: this.defaultErrorHandler(statusTitle, `${textKey}_FAILURE`),
    });
  }
}

publish('vq.informationRpt.InfoRptBtnListener', ReportActions);
