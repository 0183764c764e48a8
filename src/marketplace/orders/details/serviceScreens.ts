import { vq } from '#core/root';
import { showError } from '../../common/screens/dialogBox';
import { dataStore } from '../record/screenStore';
import { checkForConsumableData, openServiceScreen } from './consumableCheck';

declare global {
  interface VqZav {
    /** Says whether the seller records identities before log sheets: "consumable_unit". */
    order_log_level?: string;
  }
}

const openLogDiary = () => openServiceScreen('LOG_DIARY');

/** Is a new object for each tap on a service's button. */
let latestChoice: object;

/**
 * Says for the next screen which service of which consignee the user has chosen. The step can ask whether
 * the user still waits for it, or has made another choice or left the order meanwhile.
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
  return checkForConsumableData(orderItemId, consigneeId, openLogDiary, isWanted);
});
