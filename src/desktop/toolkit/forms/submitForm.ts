import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { type Answer, request } from '../requests/request';
import type { Form } from './form';

export interface SubmitAction {
  /** Holds the server's answer. Without one, or with one that is no record, it is missing. */
  result?: Record<string, unknown>;
}

type Callback = (form: Form, action: SubmitAction) => void;

export interface SubmitOptions {
  /** The controller answers where this is missing. */
  url?: string;
  /** These go along with the values of the form. */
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

  // It goes on when the user closes the form, since the server may have booked something.
  request({
    url,
    params: { ...form.getValues(), ...params },
    success: (answer) => {
      const action = readResult(answer);
      end(action.result !== undefined && action.result.success !== false, action);
    },
    failure: () => end(false, {}),
  });
}
