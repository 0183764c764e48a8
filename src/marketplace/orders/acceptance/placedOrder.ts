import type { OrderRecord } from '../record/orderRecord';

/** The values that decide how an order can be accepted. All are texts, as a row's button has them. */
export interface PlacedOrder {
  orderNo: string;
  totalValue: string;
  paymentTransactionCharge: string;
  /** "-1" while there is no payment. */
  paymentId: string;
  wfStage: string;
  wfStatus: string;
}

export function orderOfButton(button: HTMLElement): PlacedOrder {
  const read = (name: string) => button.getAttribute(`data-${name}`) ?? '';
  return {
    orderNo: read('order-no'),
    totalValue: read('total-value'),
    paymentTransactionCharge: read('payment-transaction-charge'),
    paymentId: read('payment-id'),
    wfStage: read('wfStage'),
    wfStatus: read('wfStatus'),
  };
}

/** Returns a button like that of the order's row, for an order that is not in a list. */
export function buttonOfOrder(order: PlacedOrder): HTMLElement {
  const button = document.createElement('button');
  button.className = 'btn btn-gray accept-order-btn pull-right';
  button.textContent = 'Accept';
  const write = (name: string, value: string) => button.setAttribute(`data-${name}`, value);
  write('order-no', order.orderNo);
  write('total-value', order.totalValue);
  write('payment-transaction-charge', order.paymentTransactionCharge);
  write('payment-id', order.paymentId);
  write('wfStage', order.wfStage);
  write('wfStatus', order.wfStatus);
  return button;
}

type Acceptable = OrderRecord &
  Partial<Record<'paymentTransactionCharge' | 'paymentId', string | number>> & {
    total?: { value?: string };
  };

export const orderOfRecord = (record: Acceptable): PlacedOrder => ({
  orderNo: String(record.contract?.number ?? ''),
  totalValue: String(record.total?.value ?? ''),
  paymentTransactionCharge: String(record.paymentTransactionCharge ?? ''),
  paymentId: String(record.paymentId ?? ''),
  wfStage: String(record.wfStage ?? ''),
  wfStatus: String(record.wfStatus ?? ''),
});
