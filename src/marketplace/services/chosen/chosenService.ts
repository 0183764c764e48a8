import { areAlike } from '../../common/templateHelpers/operators';
import type { Consignee, Id, OrderItem, OrderRecord } from '../../orders/record/orderRecord';
import { serviceStore } from '../serviceStore';

/** A service of a contract, as one consignee receives it. */
export interface ChosenService {
  order: OrderRecord;
  /** Undefined if the order has no such service or consignee. */
  item?: OrderItem;
  consignee?: Consignee;
}

export const serviceOf = (order: OrderRecord, itemId?: Id, consigneeId?: Id): ChosenService => ({
  order,
  item: order.order_items?.find(({ id }) => areAlike(id, itemId)),
  consignee: order.consignees?.find(({ qev_user_id }) => areAlike(qev_user_id, consigneeId)),
});

/** Returns the service that the user has chosen on the screen before. After a reload there is none. */
export function chosenService(): ChosenService | undefined {
  const { SELECTED_ORDER, SELECTED_ORDER_ITEM_ID, SELECTED_CONSIGNEE_ID } = serviceStore;
  return SELECTED_ORDER && serviceOf(SELECTED_ORDER, SELECTED_ORDER_ITEM_ID, SELECTED_CONSIGNEE_ID);
}

/** Returns the fields by which requests name the chosen service. */
export const serviceFields = () => ({
  contract_number: serviceStore.SELECTED_ORDER?.contract?.number,
  order_item_id: serviceStore.SELECTED_ORDER_ITEM_ID,
  consignee_qev_id: serviceStore.SELECTED_CONSIGNEE_ID,
});
