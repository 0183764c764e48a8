import { areAlike } from '../../../common/templateHelpers/operators';
import type { Consignee, OrderRecord } from '../../../orders/record/orderRecord';
import type { LogRow } from '../../requests/records';

/** The key for "nothing chosen". */
export const nothingChosen = '-1';

/** The keys and the labels of a drop-down, in the same order. */
export interface Choices {
  keys: string[];
  vals: string[];
}

export const choicesOf = <Item>(
  items: Item[],
  keyOf: (item: Item) => unknown,
  labelOf: (item: Item) => string | undefined,
): Choices => ({
  keys: items.map((item) => String(keyOf(item))),
  vals: items.map((item) => labelOf(item) ?? ''),
});

export const serviceChoices = ({ order_items = [] }: OrderRecord): Choices =>
  choicesOf(
    order_items,
    ({ id }) => id,
    ({ title }) => title,
  );

/** Returns the consignees of a service. */
export const consigneesFor = ({ consignees = [] }: OrderRecord, itemId: unknown): Consignee[] =>
  consignees.filter(({ parentShipment }) =>
    parentShipment?.shipment_items?.some(({ order_item_id }) => areAlike(order_item_id, itemId)),
  );

export const consigneeChoices = (consignees: Consignee[]): Choices =>
  choicesOf(
    consignees,
    ({ qev_user_id }) => qev_user_id,
    ({ shipping_address }) => shipping_address?.name,
  );

/** Returns for each clause the number of rows to which it applies. */
export function clauseCounts(rows: LogRow[]): Record<string, number> {
  const counts: Record<string, number> = Object.create(null);
  for (const { consignee_approved_data } of rows) {
    const clause = String(consignee_approved_data?.sla_clause ?? '');
    if (clause && clause !== nothingChosen) counts[clause] = (counts[clause] ?? 0) + 1;
  }
  return counts;
}
