import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import { perServer } from '../../core/state';
import { ordersFor, ordersOf } from '../orders/state';
import type { Incident } from './incident';
import { sampleIncidents } from './sampleIncidents';

/** All users of a server work on the same incidents. */
export const incidentsOf = perServer((marketplace) =>
  sampleIncidents(marketplace.now(), ordersOf(marketplace).all),
);

/**
 * Returns the incidents against a seller, or those of a buyer's department and orders. An
 * administrator gets all.
 */
export function incidentsFor(context: Context): Incident[] {
  const { user } = context;
  const all = incidentsOf(context);
  if (hasRole(user, 'admin')) return all;
  if (hasRole(user, 'seller')) {
    return all.filter(({ SELLER_ORG_ID }) => SELLER_ORG_ID === detailOf(user, 'primaryOrgId'));
  }
  const ownOrders = ordersFor(context).map((order) => order.contract_number);
  return all.filter(
    ({ BUYER_DEPARTMENT, ORDER_NO }) =>
      BUYER_DEPARTMENT === detailOf(user, 'departmentName') || ownOrders.includes(ORDER_NO),
  );
}
