import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListAnswer } from '#core/store/listAnswer';
import { type OrderResult, readViewAnswer } from './answers';
import { actionRequest, type OrderView, viewRequest } from './envelopes';

type Handler = (result: OrderResult) => void;

/** Whatever starts a request and must not start it twice. */
type Control = Pick<HTMLButtonElement, 'disabled'>;

/** The control works again after each end of the request, also when no answer comes. */
function send(params: RequestParams, success: (answer: never) => void, control?: Control): void {
  if (control) control.disabled = true;
  ajax({
    params,
    success: success as (answer: unknown) => void,
    complete() {
      if (control) control.disabled = false;
    },
  });
}

/** Asks for an operation of a list's view, such as `{ PAYMENT_API: 'GET_TAX_PERCENTAGE', orderNo }`. */
export const askView = (
  view: OrderView,
  fields: RequestParams,
  handle: Handler,
  control?: Control,
): void =>
  send(viewRequest(view, fields), (answer: ListAnswer) => handle(readViewAnswer(answer)), control);

/** Asks for an action on an order, such as "ACCEPT_ORDER". */
export const askAction = (
  action: string,
  fields: RequestParams,
  handle: Handler,
  control?: Control,
): void => send(actionRequest(action, fields), handle, control);
