import { onTap } from '#kit/document/gestures/taps';
import { widgets } from '#workspace/widgets/widgets';
import { setListHook } from '../../common/lists/listHook';
import { currentOrdersApp, offeringOf } from '../../common/lists/offeringType';
import { chooseAllStages } from '../list/listFilters';
import { containing } from './filters';

/** Makes a list show the orders of all stages whose number contains the text. */
export function setSearchHook(widgetId: string, text: string): void {
  // The results may have more pages than the list of a single stage.
  chooseAllStages();
  setListHook(widgetId, () => [
    containing('contract_number', text.trim()),
    containing('offering_type', offeringOf(widgetId)),
  ]);
}

/** Shows the orders of all stages whose number contains the text. An empty text shows all orders. */
export function searchOrders(text: string, widgetId = currentOrdersApp()): void {
  setSearchHook(widgetId, text);
  widgets.getWidget(widgetId)?.refresh();
}

/** Whoever follows a link to the list, as in the menu, wants to see all orders, also if the list is already open. */
onTap('a[href="#WORKSPACE_ID=ORDERS_WS"], a[data-item-id="ORDERS_WS"]', () => searchOrders(''));

Object.assign(globalThis, { searchOrders });
