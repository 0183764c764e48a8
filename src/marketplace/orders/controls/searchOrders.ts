import { widgets } from '#workspace/widgets/widgets';
import { setListHook } from '../../common/lists/listHook';
import { currentOrdersApp, offeringOf } from '../../common/lists/offeringType';
import { containing } from './filters';

/** Shows the orders whose number contains the text: all of them for an empty one. */
export function searchOrders(text: string): void {
  const widgetId = currentOrdersApp();
  setListHook(widgetId, () => [
    containing('contract_number', text.trim()),
    containing('offering_type', offeringOf(widgetId)),
  ]);
  widgets.getWidget(widgetId)?.refresh();
}

Object.assign(globalThis, { searchOrders });
