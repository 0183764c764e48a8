import { MessageBus } from '#core/bus/messageBus';
import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfFailure, outcomeOfRecord } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { takeVersion } from '#forms/submission/takeVersion';
import { loadReportEmptyApp, loadReportFormApp } from '../apps/formHost';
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
import {
  answerIn,
  isRefusal,
  isSimulated,
  messageOf,
  type ReportAnswer,
  withSimulationNote,
} from './answers';
import { downloadAddress } from './downloadAddress';

type AnswerHandler = (answer: ReportAnswer) => void;
type FailureHandler = (request: XMLHttpRequest) => void;
type Codes = [product?: string, subProduct?: string, functionCode?: string];

interface ActionCall {
  /** The form from which the request takes its codes. It sends nothing else until the request has ended. */
  fmObj?: FormManager;
  INPUT_ACTION?: string;
  ADDITIONAL_PARAMS?: RequestParams;
  SUCCESS_HANDLER?: AnswerHandler;
  FAILURE_HANDLER?: FailureHandler;
}

/** The steps after a success: one runs at once, and the other when the user taps OK. */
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

/** The lists show whether the server has done what was asked for, such as a run of the report. */
const tellLoss = (): void =>
  tellLostAnswer(() => publishAll([topics.reloadTree, topics.reloadList]));

/** Closes the form, unless it has ended. Another report may have replaced it, which must stay open. */
function leave(form?: FormManager): void {
  if (form && !form.hasEnded) MessageBus.publish(topics.closeForm);
}

/** Only OK closes the dialog, since the next steps depend on it. */
function showAnswer(answer: ReportAnswer, titleKey: string, message: string, onOk?: AnswerHandler) {
  const dialogType = isRefusal(answer) ? 'ERROR' : 'MESSAGE';
  const config = { dialogType, title: frameworkText(titleKey), message, closeInd: false };
  showDialog(config, () => onOk?.(answer));
}

/** Sends the server's actions on reports, and updates the lists afterwards. */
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
      onAnswer(answer) {
        const { reportId } = answer;
        takeVersion(form, answer);
        if (!isEmpty(reportId)) form.model.setValue('REPORT_ID', reportId);
        form.model.setDataChanged(false);
      },
      onOk: form.whileAlive(({ success, reportId }) => {
        // Without the report's id there is nothing to schedule.
        if (String(success) === 'true') vq.reportForm.callScheduleReport(reportId, form);
      }),
    });
  }

  saveRunreportDefinition(form: FormManager): void {
    this.sendForm(actions.saveAndRun, form);
  }

  runReportDefinition(form: FormManager): void {
    this.sendForm(actions.run, form);
  }

  saveAndScheduleReportDefinition(form: FormManager, scheduleWindow: { close(): void }): void {
    // Before the answer arrives, the user may have left the window and opened another report.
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

  /** Asks the user first. If a form shows the report, it closes. */
  deleteReport(report: AvailableReport, form?: FormManager): void {
    const isScheduled = report.IS_SCHEDULED === 'Y';
    const key = isScheduled ? 'CONFIRM_MSG_SCHEDULE_REPORT_DELETE' : 'CONFIRM_MSG_REPORT_DELETE';
    showDialog(confirmation(textOf(key)), () =>
      this.send(actions.delete, { ...report }, { onOk: () => leave(form) }, form),
    );
  }

  /** Even a refused run may have left a row, so the list reloads after any answer. */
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
      isChange: true,
      sentForms: form && [form],
      success: (answer) => SUCCESS_HANDLER?.(Object(answer)),
      // The failure handler's own dialog replaces the general ones.
      invokeFailure: () => !call.FAILURE_HANDLER,
      failure: call.FAILURE_HANDLER,
      complete: () => form && sendingForms.delete(form),
    });
  }

  /** If the server gives no reason, the failure text for the message's key shows. */
  defaultSuccessHandler(titleKey: string, messageKey: string, onOk?: AnswerHandler): AnswerHandler {
    const failure = textOf(messageKey.replace(/(_SUCCESS)?$/, '_FAILURE'));
    return (answer) =>
      showAnswer(answer, titleKey, messageOf(answer, textOf(messageKey), failure), onOk);
  }

  defaultErrorHandler(titleKey: string, messageKey: string): FailureHandler {
    return (request) => {
      const answer = answerIn(request);
      if (outcomeOfFailure(request) === 'unknown' && !isSimulated(answer)) tellLoss();
      else {
        const message = withSimulationNote(answer, textOf(messageKey));
        this.showErrorDialog(frameworkText(titleKey), message);
      }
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
      if (isRefusal(answer)) {
        // Somebody may have changed the report elsewhere. The newer one opens from the tree.
        if (values.VERSION) publishAll([topics.reloadTree]);
        return;
      }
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
      SUCCESS_HANDLER: (answer) =>
        outcomeOfRecord(answer) === 'unknown' ? tellLoss() : takeAnswer(answer),
      FAILURE_HANDLER: this.defaultErrorHandler(statusTitle, `${textKey}_FAILURE`),
    });
  }
}

publish('vq.informationRpt.InfoRptBtnListener', ReportActions);
