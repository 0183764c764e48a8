import { vq } from '#core/root';
import { showDialogBox } from '../../common/screens/dialogBox';
import { dataStore } from '../record/screenStore';
import { isViewSuccess } from '../requests/answers';
import { askView } from '../requests/requests';

declare global {
  interface VqZav {
    /** Says whether the seller records identities before log sheets: "consumable_unit". */
    order_log_level?: string;
  }
}

const showError = (text: string) => showDialogBox('ERROR', 'Error', text);

/** The layout of such a workspace has the workspace's name. */
const open = (name: string) => vq.launch?.({ workspaceId: `${name}_WS`, layoutId: `${name}_SWS` });

const openIdentities = () => open('CONSUMABLE_IDENTITY');
const openLogDiary = () => open('LOG_DIARY');

/** Says for the next screen which service of which consignee the user has chosen. */
const choosing =
  (next: (chosen: DOMStringMap) => unknown) =>
  ({ dataset }: HTMLElement): unknown => {
    if (!dataset.serviceStartDate) return showError('Please fill in the service start date');
    dataStore.SELECTED_ORDER_ITEM_ID = dataset.orderItemId;
    dataStore.SELECTED_CONSIGNEE_ID = dataset.consigneeId;
    return next(dataset);
  };

export const openServiceInvoices = choosing(({ serviceName, consigneeName }) => {
  dataStore.SELECTED_SERVICE_NAME = serviceName;
  dataStore.SELECTED_CONSIGNEE_NAME = consigneeName;
  open('ZAV_SERVICE_INVOICE_DETAILS');
});

export const openConsumables = choosing(() => {
  dataStore.LOG_CYCLES_DATA = [];
  openIdentities();
});

/** The server knows whether the identities are still to be recorded. */
async function checkForConsumableData(): Promise<void> {
  const result = await askView('SERVICES_VIEW', {
    LOG_API: 'VIEW_LOG_DIARY',
    contract_number: dataStore.SELECTED_ORDER?.contract?.number,
    order_item_id: dataStore.SELECTED_ORDER_ITEM_ID,
    consignee_qev_id: dataStore.SELECTED_CONSIGNEE_ID,
  });
  if (!result) return;
  if (!isViewSuccess(result)) showError('Something went wrong. Plesse try again later.');
  else if (result.consumable_redirect === 'Y') openIdentities();
  else openLogDiary();
}

export const openLogs = choosing(({ logLevel }) => {
  dataStore.LOG_CYCLES_DATA = [];
  vq.zav.order_log_level = logLevel;
  return logLevel === 'consumable_unit' ? checkForConsumableData() : openLogDiary();
});
