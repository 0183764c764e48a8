import { getGlobal, setGlobal } from '../session/sessionValues';
import { setListHook } from './listHook';

/** Returns the id of the list of contracts on the screen. */
export const currentOrdersApp = (): string => getGlobal('ordersAppName') || 'ORDERS_APP';

export const offeringOf = (widgetId: string): string =>
  widgetId === 'ORDERS_APP' ? 'goods' : 'services';

/** Makes the chosen list ask for its kind of offering. */
export function selectOfferingType(): void {
  const widgetId = currentOrdersApp();
  setGlobal('ordersAppName', widgetId);
  setListHook(widgetId, () => [
    {
      FILTER_FIELD: 'offering_type',
      FILTER_CONSTRAINT: 'equals',
      FILTER_VALUE: offeringOf(widgetId),
    },
  ]);
}
