import { vq } from '#core/root';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { returnToList } from '../list/listFilters';

/** Shows the list on the page and with the stage where the user has left it. */
export function backToOrders(): void {
  returnToList(currentOrdersApp());
  vq.launch?.({ workspaceId: 'ORDERS_WS' });
}
