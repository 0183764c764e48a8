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

/** Says for the next screen which service of which consignee the user has chosen. */
const choosing =
  (next: (chosen: DOMStringMap, button: HTMLElement) => unknown) =>
  (button: HTMLElement): unknown => {
    const { dataset } = button;
    if (!dataset.serviceStartDate) {
      return showError('Please fill in the service start date');
    }
    dataStore.SELECTED_ORDER_ITEM_ID = dataset.orderItemId;
    dataStore.SELECTED_CONSIGNEE_ID = dataset.consigneeId;
    return next(dataset, button);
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

export const openLogs = choosing(({ orderItemId = '', consigneeId = '', logLevel }, button) => {
  dataStore.LOG_CYCLES_DATA = [];
  vq.zav.order_log_level = logLevel;
  if (logLevel !== 'consumable_unit') return openLogDiary();
  // A user who has left the order meanwhile is left alone.
  const isWanted = () => button.isConnected;
  return checkForConsumableData(orderItemId, consigneeId, openLogDiary, isWanted);
});
