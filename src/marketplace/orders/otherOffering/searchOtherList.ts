import { setGlobal } from '../../common/session/sessionValues';
import { setSearchHook } from '../controls/searchOrders';
import { showOtherList } from '../list/showOtherList';

/** Repeats a search in the list of the other offering, which takes the place of this one. */
export function searchOtherList(sourceWidgetId: string, text: string): void {
  const targetWidgetId = sourceWidgetId === 'ORDERS_APP' ? 'SERVICES_APP' : 'ORDERS_APP';
  setGlobal('ordersAppName', targetWidgetId);
  setSearchHook(targetWidgetId, text);
  showOtherList(sourceWidgetId, targetWidgetId);
}
