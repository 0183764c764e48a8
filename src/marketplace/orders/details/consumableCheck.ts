import { vq } from '#core/root';
import { publishOperations } from '../../common/publishOperations';
import type { Id } from '../record/orderRecord';
import { dataStore } from '../record/screenStore';
import { isViewSuccess } from '../requests/answers';
import { askView } from '../requests/requests';
import { showServiceFailure } from '../requests/showFailure';

/** The workspace and the layout for a service have the same name with different endings. */
export const openServiceScreen = (name: string): unknown =>
  vq.launch?.({ workspaceId: `${name}_WS`, layoutId: `${name}_SWS` });

export const openLogDiary = (): unknown => openServiceScreen('LOG_DIARY');

/**
 * Asks the server whether the persons or vehicles of a service still have to be recorded. If so, their screen opens.
 * Otherwise the given step runs, which is usually to open the log diary. Neither happens if the user has chosen another
 * service meanwhile, or has been told of a failure. Then this resolves with false.
 */
async function checkUnits(
  contractNumber: string | undefined,
  itemId: Id,
  consigneeId: Id,
  next: () => unknown = openLogDiary,
  isWanted = () => true,
): Promise<boolean> {
  const LOG_API = 'VIEW_LOG_DIARY';
  const fields = {
    contract_number: contractNumber,
    order_item_id: itemId,
    consignee_qev_id: consigneeId,
  };
  const result = await askView(
    'SERVICES_VIEW',
    { LOG_API },
    fields,
    () => isWanted() && showServiceFailure(),
  );
  if (!result || !isWanted()) return false;
  if (!isViewSuccess(result)) {
    showServiceFailure();
    return false;
  }
  dataStore.LOG_CYCLES_DATA = [];
  dataStore.SELECTED_ORDER_ITEM_ID = String(itemId);
  dataStore.SELECTED_CONSIGNEE_ID = String(consigneeId);
  if (result.consumable_redirect === 'Y') openServiceScreen('CONSUMABLE_IDENTITY');
  else await next();
  return true;
}

export const { checkForConsumableData } = publishOperations({ checkForConsumableData: checkUnits });
