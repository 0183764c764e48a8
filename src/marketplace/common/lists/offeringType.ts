import { getGlobal, setGlobal } from '../session/sessionValues';
import { setListHook } from './listHook';

/** Returns the list of contracts that the user looks at. */
export const currentOrdersApp = (): string => getGlobal('ordersAppName') || 'ORDERS_APP';

export const offeringOf = (widgetId: string): string =>
  widgetId === 'ORDERS_APP' ? 'goods' : 'services';

/** Points the list that the user has chosen at its kind of offering. */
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
