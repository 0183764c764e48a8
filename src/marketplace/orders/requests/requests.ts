import type { RequestParams } from '#core/server/requestConfig';
import type { Operation } from '#kit/widgets/requests/operationFields';
import { sendChange, sendRequest } from '../../common/requests/sendRequest';
import { type OrderResult, readViewAnswer } from './answers';
import { actionRequest, type OrderView, orderViewRequest } from './envelopes';

/**
 * Requests an operation of a list's view, such as `{ PAYMENT_API: 'GET_TAX_PERCENTAGE' }`. Resolves without a result
 * if the request has failed. The user has been told then, of a lost request by `tellLoss`.
 */
export async function askView(
  view: OrderView,
  operation: Operation,
  fields: RequestParams,
  tellLoss?: () => void,
): Promise<OrderResult | undefined> {
  const answer = await sendRequest(orderViewRequest(view, operation, fields), tellLoss);
  return answer === undefined ? undefined : readViewAnswer(answer);
}

/** Requests an action on an order, such as "ACCEPT_ORDER". Resolves like `askView`. */
export const askAction = (
  action: string,
  fields: RequestParams,
): Promise<OrderResult | undefined> =>
  sendRequest(actionRequest(action, fields)) as Promise<OrderResult | undefined>;

/** Requests an operation that books or sends something. Resolves like `sendChange`. */
export const changeInView = (
  view: OrderView,
  operation: Operation,
  fields: RequestParams,
  reload?: () => void,
): Promise<OrderResult | undefined> =>
  sendChange(orderViewRequest(view, operation, fields), readViewAnswer, reload);

/** Requests an action that changes an order. Resolves like `sendChange`. */
export const changeOrder = (
  action: string,
  fields: RequestParams,
  reload?: () => void,
): Promise<OrderResult | undefined> =>
  sendChange(actionRequest(action, fields), (answer) => answer as OrderResult, reload);
