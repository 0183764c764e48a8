import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { tellLostAnswer } from '#core/server/lostAnswer';
import type { RequestParams } from '#core/server/requestConfig';
import type { SubmitAction, SubmitCallback } from '#forms/submission/errorList';
import { takeAnswer } from '#forms/submission/submitForm';
import { byId } from '../../toolkit/base/componentTable';
import type { FormPanel } from '../../toolkit/forms/formPanel';
import { noteSent } from '../base/enteredValues';
import { validateFields } from './validateFields';

export interface OlderSubmission {
  /** The id of the form's panel. */
  formid: string;
  action: string;
  /** Fields that are sent with the values of the form. The action and the session's token are added here. */
  params?: RequestParams;
  success?: SubmitCallback;
  failure?: SubmitCallback;
  /** If true, the fields are checked first. */
  clientValidation?: boolean;
}

/** Sends an older form. If a field is invalid, nothing is sent, and the result is false. */
export function submitHandler(submission: OlderSubmission): false | undefined {
  const { formid, action, params = {}, success, failure, clientValidation } = submission;
  const form = (byId(formid) as FormPanel).getForm();
  if (clientValidation && !validateFields(form.getValues())) return false;
  const succeed: SubmitCallback = (...answer) => {
    noteSent(form);
    success?.(...answer);
  };
  const { systemPreferences } = needs;
  params.INPUT_ACTION = action;
  params[systemPreferences.getCSRFKeyName()] = systemPreferences.getCSRFUniqueId();

  form.submit({
    params,
    success: (_, answer) => takeAnswer(answer as SubmitAction, { success: succeed, failure }, form),
    // The caller's callback would speak of a failure, although the server may have booked something.
    failure: (_, answer) =>
      answer.result ? failure?.(form, answer as SubmitAction) : tellLostAnswer(),
  });
  return undefined;
}

publish('vq.submitHandler', submitHandler);
