import { showErrorWin } from '#core/dialogs/errorWindow';
import { ajax } from '#core/server/ajax';
import { lostAnswerText, tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf, outcomeOfFailure } from '#core/server/outcome';
import { decryptResponseText } from '#core/server/sealing';
import { decode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import type { FormManager } from '../manager/formManager';
import {
  populateErrMsgWin,
  type SubmitAction,
  type SubmitCallback,
  systemErrorText,
} from './errorList';
import { type StandingForm, standingForms, viewOf } from './standingForms';

export interface Submission {
  /** These fields take precedence over the model's data. */
  params?: Record<string, unknown>;
  success?: SubmitCallback;
  failure?: SubmitCallback;
}

type Answer = SubmitAction['result'];

const showErrors = (ERR_MESS: Answer['ERR_MESS'], failure?: SubmitCallback, form?: unknown) =>
  populateErrMsgWin({ result: { ERR_MESS } }, failure, form);

const isSimulated = ({ SIMULATION_SUCCESS_FLAG: flag }: Answer) =>
  Boolean(flag) && !isEmpty(flag) && !/^(n|false)$/i.test(String(flag));

/** Only bindings with a form object of their own pass one, for the callbacks. */
export function takeAnswer(
  action: SubmitAction,
  { success, failure }: Submission,
  form?: unknown,
): void {
  const { result } = action;
  const { SUBMIT_SUCCESS, ERR_MESS } = result;
  if (SUBMIT_SUCCESS === 'Y' || isSimulated(result)) success?.(form, action);
  else if (result.success === 'false') failure?.(form, action);
  else {
    const outcome = outcomeOf({ code: SUBMIT_SUCCESS || result.success, reason: ERR_MESS });
    if (outcome === 'unknown') tellLostAnswer();
    else if (outcome === 'refused') showErrors(isEmpty(ERR_MESS) ? systemErrorText() : ERR_MESS);
  }
}

function answerIn({ responseText }: XMLHttpRequest): Answer | null {
  try {
    return decode(decryptResponseText(responseText) ?? '');
  } catch {
    return null;
  }
}

function takeFailure(request: XMLHttpRequest, { failure }: Submission, form?: unknown): void {
  const isLost = outcomeOfFailure(request) === 'unknown';
  const result = answerIn(request);
  if (isEmpty(result)) {
    showErrors(isLost ? lostAnswerText() : systemErrorText(), failure, form);
    return;
  }
  if (isLost) tellLostAnswer();
  else showErrorWin();
  failure?.(form, { result });
}

/** Returns the forms on the screen to which these values belong. A form may stand within that of its transaction. */
function formsWith(form: Pick<FormManager, 'getFormView'>): StandingForm[] | undefined {
  const view = viewOf(form);
  const forms = standingForms().filter((one) => viewOf(one)?.contains(view));
  return forms.length > 0 ? forms : undefined;
}

/** Sends the model's data without checking it, so callers check the form first. */
export function submitForm(
  form: Pick<FormManager, 'getFormView' | 'getModelData' | 'model' | 'wrapper'>,
  submission: Submission,
): void {
  ajax({
    params: { ...form.getModelData(), ...submission.params },
    isChange: true,
    sentForms: formsWith(form),
    success(answer) {
      const result = answer as Answer;
      // Now the user may leave without a question. A simulation stores nothing.
      if (result.SUBMIT_SUCCESS === 'Y') form.model.setDataChanged(false);
      takeAnswer({ result }, submission);
    },
    // A failure shows one of two dialogs here, so that of the server call is suppressed.
    invokeFailure: () => false,
    failure: (request) => takeFailure(request, submission, form.wrapper.getForm?.()),
  });
}
