import { vq } from '#core/root';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { returnToList } from '../list/listFilters';

/** Shows the list with the page and the stage that the user has left. */
export function backToOrders(): void {
  returnToList(currentOrdersApp());
  vq.launch?.({ workspaceId: 'ORDERS_WS' });
}
