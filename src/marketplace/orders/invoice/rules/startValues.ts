import { readCalendarDay } from '#core/dates/dateTimes';
import { isEmpty } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import { storedDate } from '#forms/values/dates/typedDate';
import { areAlike } from '../../../common/templateHelpers/operators';
import { decimalOf } from '../../../common/values/decimals';
import type { OrderRecord, Shipment, ShipmentItem } from '../../record/orderRecord';
import type { ItemRow } from './itemRows';
import { amountIds } from './rowFaults';
import { taxSum } from './totals';

type Fields = Record<string, unknown>;

const withoutEmptyValues = (values: ModelData): ModelData =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => !isEmpty(value)));

const openQuantity = ({ quantity, dispatchedQty }: Partial<ShipmentItem> = {}) =>
  decimalOf(quantity).minus(decimalOf(dispatchedQty));

/** Returns the day of a time in a record as the form stores dates, or the empty text. */
const dayIn = (time?: string | null): string => {
  const day = readCalendarDay(time);
  return day ? storedDate(day) : '';
};

/** Returns the first and the last possible date of an invoice: the order's confirmation and today. */
export const dateBounds = ({ confirmed_at }: OrderRecord = {}, today = new Date()) => ({
  minValue: dayIn(confirmed_at) || storedDate(today),
  maxValue: storedDate(today),
});

/** Returns a row for each item that a new invoice for the shipment can have. */
export function newRows(shipment: Shipment, { order_items = [] }: OrderRecord): ItemRow[] {
  const titles = new Map(order_items.map(({ id, title }) => [id, title]));
  return (shipment.shipment_items ?? []).map((item) => ({
    itemId: item.order_item_id,
    ITEM_NAME: titles.get(item.order_item_id) ?? '',
    pendingQty: openQuantity(item).toFixed(),
  }));
}

/** Returns the amounts that were typed for an item. The server stores them under the ids of the form. */
function typedAmounts(item: Fields): ItemRow {
  const amounts = withoutEmptyValues(Object.fromEntries(amountIds.map((id) => [id, item[id]])));
  const { CGST, GST_TYPE, FREIGHT_CGST, FREIGHT_GST_TYPE } = amounts;
  const sum = (...taxes: unknown[]) => (taxes.every(isEmpty) ? '' : taxSum(...taxes));
  return withoutEmptyValues({
    ...amounts,
    SGST: GST_TYPE,
    GST: sum(CGST, GST_TYPE),
    FREIGHT_GST: sum(FREIGHT_CGST, FREIGHT_GST_TYPE),
  });
}

/** Returns the rows for replacing a shipment's invoice. Its own quantities can be invoiced again. */
export function invoicedRows(shipment: Shipment, order: OrderRecord): ItemRow[] {
  const consignee = order.consignees?.find(({ shipments }) => shipments?.includes(shipment));
  const allotted = consignee?.parentShipment?.shipment_items ?? [];
  const items = shipment.shipment_items ?? [];
  return newRows(shipment, order).map((row, index) => {
    const item = items[index];
    const quantity = decimalOf(item?.dispatchedQty ?? item?.quantity);
    const parentItem = allotted.find(({ order_item_id }) => areAlike(order_item_id, row.itemId));
    const pendingQty = openQuantity(parentItem).plus(quantity).toFixed();
    // An item without a dispatched quantity is not part of the invoice.
    if (quantity.eq(0)) return { ...row, pendingQty };
    return {
      ...row,
      ...typedAmounts({ ...item }),
      pendingQty,
      SuppliedQty: quantity.toFixed(),
      suppliedQuantity: quantity.toFixed(),
      ITEM_SELECTED: 'N',
    };
  });
}

/** Returns the other values for replacing a shipment's invoice. */
export const invoicedValues = (shipment: Shipment & { BILL_ADDR?: unknown }): ModelData =>
  withoutEmptyValues({
    INVOICE_NO: shipment.sellerInvoiceNo,
    INVOICE_DATE: dayIn(shipment.invoiceDate),
    DISPATCH_DATE: dayIn(shipment.shipped_at),
    DISPATCH_MODE: shipment.dispatchMode,
    BILL_ADDR: shipment.BILL_ADDR,
    tracking_code: shipment.tracking_code,
    tracking_url: shipment.tracking_url,
  });
