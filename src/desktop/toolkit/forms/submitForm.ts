import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { type Answer, request } from '../requests/request';
import type { Form } from './form';

export interface SubmitAction {
  /** The server's answer, if there is one and it is a record. */
  result?: Record<string, unknown>;
}

type Callback = (form: Form, action: SubmitAction) => void;

export interface SubmitOptions {
  /** The address of the request. Without it, the controller answers. */
  url?: string;
  /** Fields that are sent with the values of the form. */
  params?: RequestParams;
  success?: Callback;
  failure?: Callback;
  scope?: unknown;
}

function readResult({ responseText }: Answer): SubmitAction {
  try {
    const result: unknown = JSON.parse(responseText);
    return isObject(result) ? { result } : {};
  } catch {
    return {};
  }
}

/**
 * Sends the values of a form. An answer is a success unless its member `success` is false. The form fires
 * "beforeaction", which can refuse, and in the end "actioncomplete" or "actionfailed" (form, action).
 */
export function submitForm(form: Form, options: SubmitOptions): void {
  const { url, params, scope } = options;
  if (!form.fireEvent('beforeaction', form, options)) return;

  function end(isGood: boolean, action: SubmitAction): void {
    form.fireEvent(isGood ? 'actioncomplete' : 'actionfailed', form, action);
    options[isGood ? 'success' : 'failure']?.call(scope, form, action);
  }

  // The request goes on when the user closes the form, since the server may have booked something.
  request({
    url,
    params: { ...form.getValues(), ...params },
    isChange: true,
    sentForms: [form],
    success: (answer) => {
      const action = readResult(answer);
      end(action.result !== undefined && action.result.success !== false, action);
    },
    failure: () => end(false, {}),
  });
}
