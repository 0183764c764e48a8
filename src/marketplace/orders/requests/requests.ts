import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type OrderResult, readViewAnswer } from './answers';
import { actionRequest, type OrderView, viewRequest } from './envelopes';

/** Resolves at each end of the request, without an answer when there was none for the app. */
const send = (params: RequestParams) =>
  new Promise<unknown>((resolve) => {
    let received: unknown;
    ajax({
      params,
      success(answer) {
        received = answer;
      },
      complete: () => resolve(received),
    });
  });

/**
 * Asks for an operation of a list's view, such as `{ PAYMENT_API: 'GET_TAX_PERCENTAGE', orderNo }`.
 * Resolves without a result when the request has failed, which the user has then been told.
 */
export async function askView(
  view: OrderView,
  fields: RequestParams,
): Promise<OrderResult | undefined> {
  const answer = await send(viewRequest(view, fields));
  return answer === undefined ? undefined : readViewAnswer(answer);
}

/** Asks for an action on an order, such as "ACCEPT_ORDER". Resolves like `askView`. */
export const askAction = (
  action: string,
  fields: RequestParams,
): Promise<OrderResult | undefined> =>
  send(actionRequest(action, fields)) as Promise<OrderResult | undefined>;
