import { switchWidget } from '../../common/lists/switchWidget';
import { setGlobal } from '../../common/session/sessionValues';
import { setSearchHook } from '../controls/searchOrders';

/** Repeats a search in the list of the other offering, which takes the place of this one. */
export function searchOtherList(sourceWidgetId: string, text: string): void {
  const targetWidgetId = sourceWidgetId === 'ORDERS_APP' ? 'SERVICES_APP' : 'ORDERS_APP';
  setGlobal('ordersAppName', targetWidgetId);
  setSearchHook(targetWidgetId, text);
  switchWidget({ sourceWidgetId, targetWidgetId });
}
