import { vq } from '#core/root';
import { showError } from '../../common/screens/dialogBox';
import { dataStore } from '../record/screenStore';
import { checkForConsumableData, openLogDiary, openServiceScreen } from './consumableCheck';

declare global {
  interface VqZav {
    /** "consumable_unit" if the seller records identities before the log sheets. */
    order_log_level?: string;
  }
}

/** A new object for each tap on a service's button. */
let latestChoice: object;

/**
 * Stores the chosen service and consignee for the next screen. The step can ask whether this choice still counts: the
 * user may have made another one, or left the order.
 */
const choosing =
  (next: (chosen: DOMStringMap, isWanted: () => boolean) => unknown) =>
  (button: HTMLElement): unknown => {
    const { dataset } = button;
    if (!dataset.serviceStartDate) {
      return showError('Please fill in the service start date');
    }
    dataStore.SELECTED_ORDER_ITEM_ID = dataset.orderItemId;
    dataStore.SELECTED_CONSIGNEE_ID = dataset.consigneeId;
    const choice = {};
    latestChoice = choice;
    return next(dataset, () => latestChoice === choice && button.isConnected);
  };

export const openServiceInvoices = choosing(({ serviceName, consigneeName }) => {
  dataStore.SELECTED_SERVICE_NAME = serviceName;
  dataStore.SELECTED_CONSIGNEE_NAME = consigneeName;
  openServiceScreen('ZAV_SERVICE_INVOICE_DETAILS');
});

export const openConsumables = choosing(() => {
  dataStore.LOG_CYCLES_DATA = [];
  openServiceScreen('CONSUMABLE_IDENTITY');
});

export const openLogs = choosing(({ orderItemId = '', consigneeId = '', logLevel }, isWanted) => {
  dataStore.LOG_CYCLES_DATA = [];
  vq.zav.order_log_level = logLevel;
  if (logLevel !== 'consumable_unit') return openLogDiary();
  const contractNumber = dataStore.SELECTED_ORDER?.contract?.number;
  return checkForConsumableData(contractNumber, orderItemId, consigneeId, openLogDiary, isWanted);
});
