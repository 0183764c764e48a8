import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { ownOrganisation } from '../../../core/sessions/roles';
import { perServer } from '../../../core/state';
import type { Order } from '../records/order';
import { done, refused } from '../records/outcome';
import { ordersOf } from '../state';
import { inViewBySeller } from './bySeller';

const CODE = '123456';
const EXPIRED_CODE = '999999';
const HINT = `In the sample marketplace it is always ${CODE}.`;

/** The reference of the last code that was sent for each order. */
const referencesOf = perServer(() => ({ count: 0, latest: new Map<Order, string>() }));

/** Returns why there is nothing to confirm with a code. One of the actions is misspelt in the app. */
function refusalFor(order: Order, action = '', context: Context): string | undefined {
  const orders = ordersOf(context);
  if (action.startsWith('acceptOrder')) return orders.refusalToAccept(order);
  if (action.startsWith('cancelReuqestOrder')) return orders.refusalToCancel(order);
  return `There is no code for "${action}".`;
}

/** Makes an operation on the code of an order. */
const withCode = (
  step: (order: Order, fields: Record<string, string>, context: Context) => object,
) =>
  inViewBySeller('contract_number', (orderNo, fields, context) => {
    ownOrganisation(context, fields.organization_id);
    return ordersOf(context).change(orderNo, (order) => {
      const refusal = refusalFor(order, fields.action, context);
      return refusal ? refused(refusal) : step(order, fields, context);
    });
  });

/** The operations on the code with which a seller confirms a step. */
export const oneTimeCode: Record<string, Action> = {
  'GENERATE_OTP / VDF_CODE': withCode((order, _, context) => {
    const references = referencesOf(context);
    references.count += 1;
    const otp_reference = `REF-${references.count}`;
    references.latest.set(order, otp_reference);
    return { ...done(`Code sent. ${HINT}`), otp_reference };
  }),
  'VALIDATE_OTP / VDF_CODE': withCode((order, { otp, otp_reference = '' }, context) => {
    if (referencesOf(context).latest.get(order) !== otp_reference) {
      return refused('A newer code has replaced this one.');
    }
    if (otp === EXPIRED_CODE) {
      return { ...refused('The code has expired.'), qev_response_code: '150002' };
    }
    return otp === CODE ? done('Code confirmed.') : refused(`Wrong code. ${HINT}`);
  }),
};
