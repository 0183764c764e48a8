import { showError } from '../../common/screens/dialogBox';
import type { OrderRecord } from '../record/orderRecord';
import { askView } from '../requests/requests';
import { orderOfRecord, type PlacedOrder } from './placedOrder';

/** Loads an order anew. Resolves without one if the user has been told of a failure. */
export async function loadOrder(orderNo: string): Promise<PlacedOrder | undefined> {
  const record = await askView('ORDER_SUM_FULL_VIEW', {}, { __LISTVIEW_REQUEST: 'Y', orderNo });
  if (!record) return undefined;
  const order = orderOfRecord(record as OrderRecord);
  if (order.orderNo) return order;
  showError('Something went wrong.');
  return undefined;
}
