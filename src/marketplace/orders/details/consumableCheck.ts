import { vq } from '#core/root';
import type { Id } from '../record/orderRecord';
import { dataStore } from '../record/screenStore';
import { isViewSuccess } from '../requests/answers';
import { askView } from '../requests/requests';
import { showServiceFailure } from '../requests/showFailure';

/** The layout of a service's workspace has the workspace's name. */
export const openServiceScreen = (name: string): unknown =>
  vq.launch?.({ workspaceId: `${name}_WS`, layoutId: `${name}_SWS` });

/**
 * The server knows whether the persons or vehicles of a service are still to be recorded. Then their screen
 * opens, else the given step follows. Nothing does if the user has chosen another service meanwhile.
 */
export async function checkForConsumableData(
  itemId: Id,
  consigneeId: Id,
  next: () => unknown,
  isWanted = () => true,
): Promise<void> {
  const fields = {
    LOG_API: 'VIEW_LOG_DIARY',
    contract_number: dataStore.SELECTED_ORDER?.contract?.number,
    order_item_id: itemId,
    consignee_qev_id: consigneeId,
  };
  const result = await askView('SERVICES_VIEW', fields, () => isWanted() && showServiceFailure());
  if (!result || !isWanted()) return;
  if (!isViewSuccess(result)) {
    showServiceFailure();
    return;
  }
  dataStore.LOG_CYCLES_DATA = [];
  dataStore.SELECTED_ORDER_ITEM_ID = String(itemId);
  dataStore.SELECTED_CONSIGNEE_ID = String(consigneeId);
  if (result.consumable_redirect === 'Y') openServiceScreen('CONSUMABLE_IDENTITY');
  else await next();
}
