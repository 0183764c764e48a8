import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { onlyFor, ownOrganisation } from '../../../core/sessions/roles';
import { inUserLanguage } from '../../../core/startUp/texts';
import { recordAnswer } from '../../../core/transport/envelopes';
import type { Fields } from '../../../core/transport/request';
import { SELLER } from '../records/parties';
import { ordersOf } from '../state';

type Step = (orderNo: string, fields: Fields, context: Context) => object;

/**
 * Makes an action on an order that only its seller may take. The order's number comes from a field of the request, or
 * from the function. If the number is unknown, the step refuses the request.
 */
export const bySeller = (numberIn: string | ((fields: Fields) => string), step: Step) =>
  onlyFor(['seller'], (fields: Fields, context) => {
    const orderNo = typeof numberIn === 'string' ? (fields[numberIn] ?? '') : numberIn(fields);
    if (ordersOf(context).find(orderNo)) ownOrganisation(context, SELLER.orgId);
    const result: { message?: string } = step(orderNo, fields, context);
    const { message } = result;
    return message ? { ...result, message: inUserLanguage(message, context) } : result;
  });

/** Makes such an action for a list's view, where the result is a record. */
export function inViewBySeller(field: string, step: Step): Action {
  const answer = bySeller(field, step);
  return (...request) => recordAnswer(answer(...request));
}
