import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import { perServer } from '../../core/state';
import { SELLER } from '../orders/records/parties';
import { ordersOf } from '../orders/state';
import type { Side } from './records/cycles';
import { Diaries } from './records/diaries';
import type { Diary } from './records/diary';

/** The parties of a service share the same diary. */
export const diariesOf = perServer(
  (marketplace) => new Diaries(marketplace.now, ordersOf(marketplace)),
);

/** Returns the user's sides in a service. Users on neither side may not even see its log. */
export function sidesOf({ service }: Diary, { user }: Context): Side[] {
  const isSeller = hasRole(user, 'seller') && detailOf(user, 'primaryOrgId') === SELLER.orgId;
  const isConsignee = detailOf(user, 'userId') === service.consignee.qev_user_id;
  return [...(isSeller ? ['seller' as const] : []), ...(isConsignee ? ['consignee' as const] : [])];
}
