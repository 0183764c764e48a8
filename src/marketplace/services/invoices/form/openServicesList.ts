import { currentOrdersApp } from '../../../common/lists/offeringType';
import { removeGlobal, setGlobal } from '../../../common/session/sessionValues';
import { backToOrders } from '../../../orders/details/backToOrders';

const services = 'SERVICES_APP';

/** Opens the list of service contracts, without the stage and the page of the list of goods. */
export function openServicesList(): void {
  if (currentOrdersApp() !== services) {
    removeGlobal('wfStage');
    removeGlobal('orderListing_pageNo');
  }
  setGlobal('ordersAppName', services);
  backToOrders();
}
