import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfFailure } from '#core/server/outcome';
import type { RequestConfig, RequestParams } from '#core/server/requestConfig';
import { clone } from '#core/values/copy';
import type { ActionConfig } from '../../contract/container';
import { VFEC } from '../../formEvents';
import { FormManager } from '../../manager/formManager';
import { patient } from '../../manager/scriptListeners';
import type { ModelData } from '../../model/modelData';
import { allCurrentOptions } from '../../submission/currentOptions';
import { isLeft } from '../../submission/standingForms';
import { takeVersion } from '../../submission/takeVersion';
import { leaveForm, whenAnswered } from '../cancelQuestion';
import { containerConstants } from '../containerConstants';
import { getFormObj } from '../containerForms';
import { letRead } from '../heldButtons';
import type { OpenContainer } from '../openContainers';
import { restoreOptionLists } from '../optionLists';
import { closeStep, openStep } from './stepWindow';
import {
  isGood,
  markRefusedFields,
  type SubmitAnswer,
  showRefusal,
  showSuccess,
  submitOutcome,
} from './submitAnswer';
import { firstRequest, lastRequest, type SubmitPlan } from './submitRequest';

const reauthentication = {
  containerId: containerConstants.REAUTH_CONTAINER_ID,
  formId: containerConstants.REAUTH_FORM_ID,
  itemId: 'KEY_OTP',
  refusalKey: containerConstants.REAUTH_FAIL_MSG,
};

const signing = {
  containerId: containerConstants.TXN_SIGNING_WIN,
  formId: containerConstants.TXN_SIGNING_FORM,
  itemId: containerConstants.SIGN_RESPONSE,
  refusalKey: containerConstants.ENTER_CORRECT_PASSWORD,
};

/**
 * Takes the values of one tap through the check, the pre-confirmation and the code, until they are
 * sent.
 */
export class Submission {
  /** A copy, so that the user confirms exactly what is sent. */
  private readonly values: ModelData;
  private checkAnswer: SubmitAnswer = {};
  /** The windows that this submission has opened, from the oldest to the newest. */
  private readonly steps = new Set<OpenContainer>();

  constructor(
    private readonly action: ActionConfig,
    private readonly plan: SubmitPlan,
    /** A script may submit a form that is not in a container. */
    private readonly home?: OpenContainer,
  ) {
    this.values = clone(action.formObj.getModelData());
  }

  /** The form and, above it, those of the steps that the user has taken. */
  private get forms(): FormManager[] {
    const { formObj: form } = this.action;
    return [this.home?.form ?? form, ...[...this.steps].map((step) => step.form)];
  }

  start(): void {
    const { action, plan, values } = this;
    const params = firstRequest(action, plan, values);
    const end = (answer: SubmitAnswer) => this.end(answer);
    if (!plan.isSentTwice) this.book(params, end);
    else {
      this.send(params, (answer) => {
        if (isGood(answer)) whenAnswered(() => this.goOnAfterCheck(answer));
        else end(answer);
      });
    }
  }

  /**
   * Sends the values for good. If no answer tells whether the server has booked them, all windows
   * stay, since the user may want to send them again.
   */
  private book(params: RequestParams, handle: (answer: SubmitAnswer) => void): void {
    const reload = () => void this.action.formObj.runFormHandler(VFEC.ANSWER_LOST);
    const tellLoss = () => tellLostAnswer(reload);
    this.send(
      params,
      (answer) => (submitOutcome(answer) === 'unknown' ? tellLoss() : handle(answer)),
      {
        isChange: true,
        failure: (request) =>
          outcomeOfFailure(request) === 'unknown' ? tellLoss() : showRefusal(),
      },
    );
  }

  /** Also locks the forms below, whose values must not change any more. */
  private send(
    params: RequestParams,
    handle: (answer: SubmitAnswer) => void,
    settings: Pick<RequestConfig, 'isChange' | 'failure'> = {},
  ): void {
    ajax({
      params,
      mustHave: 'content',
      sentForms: this.forms,
      // A failure has its own dialog here, so the general one is suppressed.
      invokeFailure: () => false,
      success: (answer: SubmitAnswer | null) => handle(answer ?? {}),
      failure: () => showRefusal(),
      ...settings,
    });
  }

  private goOnAfterCheck(answer: SubmitAnswer): void {
    if (isLeft(this.action.formObj) || this.home?.lifetime.hasEnded) return;
    this.checkAnswer = answer;
    if (this.plan.needsPreConfirmation) this.showValues();
    else this.goOnConfirmed(this.home);
  }

  private showValues(): void {
    const { formObj: form } = this.action;
    const lists = allCurrentOptions(form);
    const view: FormManager = new FormManager({
      formId: this.home?.formId ?? form.formId,
      mode: containerConstants.VIEW_MODE,
      modelData: clone(this.values),
      extraParams: form.extraParams,
      additionalConfig: form.additionalConfig,
      loadsModel: false,
      readsTexts: false,
      listeners: { initialized: patient(() => restoreOptionLists(view, lists)) },
    });
    openStep(this.home, {
      containerId: containerConstants.PRE_CONFIRM_WIN,
      form: view,
      actions: {
        [containerConstants.CONFIRM_PRECONFIRM_ACTION]: (step) => {
          this.steps.add(step);
          this.goOnConfirmed(step);
        },
        [containerConstants.BACK_PRECONFIRM_ACTION]: closeStep,
        [containerConstants.CANCEL_PRECONFIRM_ACTION]: (step) =>
          leaveForm(this.action.formObj, () => closeStep(this.home ?? step)),
      },
      onOpen: letRead,
    });
  }

  private goOnConfirmed(below?: OpenContainer): void {
    const { action, plan, values } = this;
    if (plan.reauthType) this.askForCode(below);
    else this.book(lastRequest(action, plan, values), (answer) => this.end(answer));
  }

  private askForCode(below?: OpenContainer): void {
    const { action, plan, values } = this;
    const isSigning = plan.reauthType === containerConstants.TXNSIGNING;
    const { containerId, formId, itemId, refusalKey } = isSigning ? signing : reauthentication;
    const challenge = isSigning
      ? { [containerConstants.SIGN_CHALLENGE]: this.checkAnswer.PARAM1 }
      : {};
    const form = getFormObj(formId, { ...challenge });
    const handle = (answer: SubmitAnswer) => {
      if (isGood(answer)) return this.end(answer);
      if (!form.hasEnded) form.clearValues([itemId]);
      markRefusedFields(action.formObj, answer);
      showRefusal(answer, containerConstants.REAUTH_FAIL_TITLE, refusalKey);
    };
    const confirm = (step: OpenContainer) => {
      if (!form.isFormValid()) return;
      this.steps.add(step);
      const code = { ...challenge, [itemId]: form.getModelData()[itemId] };
      this.book(lastRequest(action, plan, values, code), handle);
    };
    openStep(below, {
      containerId,
      form,
      actions: { [containerConstants.CONFIRM]: confirm },
      onEnd: () => this.returnToForm(),
    });
  }

  private returnToForm(): void {
    for (const step of this.steps) closeStep(step);
  }

  /** The user is told of the result even if the containers have been closed in the meantime. */
  private end(answer: SubmitAnswer): void {
    this.returnToForm();
    if (isGood(answer)) {
      takeVersion(this.action.formObj, answer);
      this.action.formObj.model.setDataChanged(false);
      closeStep(this.home);
      showSuccess(answer);
    } else {
      markRefusedFields(this.action.formObj, answer);
      showRefusal(answer);
    }
  }
}
