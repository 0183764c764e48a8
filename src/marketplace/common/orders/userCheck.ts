import { VRB } from '#core/texts/resourceBundle';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { showError } from '../screens/dialogBox';
import { userDetails } from '../session/userDetails';

const refusal =
  'You do not have the permission to access Orders details.Please contact your primary seller to enable respective role for your user Id.';

/** Whoever administers the organisation may act on its orders, and who is in the group for it. */
const mayAct = (): boolean =>
  userDetails.getDetails('adminUser') !== 'N' ||
  userDetails.getGroupName().includes('can_manage_order_fullfillment');

/**
 * Tells the user about a missing right. On a slow line the first orders can be on show before the
 * server has said what rights the user has. Whoever has gone on to another screen by then wants no step
 * of an order any more.
 */
export async function isUserAllowed(): Promise<boolean> {
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
  await appDetailsSettled();
  if (workspaceMetadata.getCurrentWorkspaceId() !== workspaceId) return false;
  const isAllowed = mayAct();
  if (!isAllowed) {
    const text = VRB.getBundleValue('fulfilment', 'ERR_UNAUTHORIZED_USER');
    showError(text || refusal);
  }
  return isAllowed;
}
