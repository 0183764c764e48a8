import { bundleMarkup } from '#core/texts/bundleText';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { showError } from '../screens/dialogBox';
import { userDetails } from '../session/userDetails';

const refusal =
  'You do not have the permission to access Orders details.Please contact your primary seller to enable respective role for your user Id.';

/** Users may act on the organisation's orders if they administer it, or are in the group for that. */
const mayAct = (): boolean =>
  userDetails.getDetails('adminUser') !== 'N' ||
  userDetails.getGroupName().includes('can_manage_order_fullfillment');

/**
 * Returns whether the user may act on orders, and tells them if not. On a slow line the orders may show before the
 * server has sent the user's rights. A user who has gone on to another screen by then no longer wants the step, so
 * nothing happens.
 */
export async function isUserAllowed(): Promise<boolean> {
  const isStillHere = noteScreen();
  await appDetailsSettled();
  if (!isStillHere()) return false;
  const isAllowed = mayAct();
  if (!isAllowed) {
    const text = bundleMarkup('fulfilment', 'ERR_UNAUTHORIZED_USER');
    showError(text || refusal);
  }
  return isAllowed;
}
