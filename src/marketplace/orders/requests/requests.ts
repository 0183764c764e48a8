import type { RequestParams } from '#core/server/requestConfig';
import { sendRequest } from '../../common/requests/sendRequest';
import { type OrderResult, readViewAnswer } from './answers';
import { actionRequest, type OrderView, viewRequest } from './envelopes';

/**
 * Asks for an operation of a list's view, such as `{ PAYMENT_API: 'GET_TAX_PERCENTAGE', orderNo }`.
 * Resolves without a result when the request has failed, which the user has then been told.
 * For a lost request `tellLoss` does so in its own words.
 */
export async function askView(
  view: OrderView,
  fields: RequestParams,
  tellLoss?: () => void,
): Promise<OrderResult | undefined> {
  const answer = await sendRequest(viewRequest(view, fields), tellLoss);
  return answer === undefined ? undefined : readViewAnswer(answer);
}

/** Asks for an action on an order, such as "ACCEPT_ORDER". Resolves like `askView`. */
export const askAction = (
  action: string,
  fields: RequestParams,
): Promise<OrderResult | undefined> =>
  sendRequest(actionRequest(action, fields)) as Promise<OrderResult | undefined>;
