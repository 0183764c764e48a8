/*
 * Makes six orders for one buyer and one store or from a stored record: five through makeOrder, at
 * positions 1 to 5, and the last from lampOrder.json. Fields that makeOrder can't be told are laid
 * over its result.
 */
import { withMarks } from '../../../core/transport/marks';
import lampOrder from './lampOrder.json';
import { makeOrder, type OrderFacts } from './makeOrder';
import { PRODUCTS } from './offers';
import type { Order } from './order';
import { MEHTA, STORE_ONE } from './parties';

/** Returns the orders that screens and tests can rely on, whatever the seed. */
export function fixedOrders(now: Date): Order[] {
  // The orders at positions 1 and 4 were confirmed 6 hours and 10 minutes before the given time,
  // so their age is the same at each start. The others made here have fixed dates.
  const placed = new Date(now.getTime() - (6 * 60 + 10) * 60 * 1000);
  const { officeChair, ledLamp, extensionBoard, laserPrinter } = PRODUCTS;
  const make = (facts: Omit<OrderFacts, 'offering' | 'buyer' | 'places'>) =>
    makeOrder({ ...facts, offering: 'goods', buyer: MEHTA, places: [STORE_ONE] });
  // Positions 2 and 5 share these facts and differ in the request for cancellation. Their total is
  // 20 × 200 + 10 × 500 = 9000.
  const accepted: Pick<OrderFacts, 'status' | 'confirmedAt' | 'lines'> = {
    status: 'SellerAccepted',
    confirmedAt: new Date('2026-01-10T11:00:00+05:30'),
    lines: [
      { offer: ledLamp, quantity: 20, dispatched: 10 },
      { offer: extensionBoard, quantity: 10 },
    ],
  };
  // The first order's status is not among the unpaid ones, so makeOrder gives it "PAY-1". The
  // spread must come first for "-1" to replace that.
  return [
    {
      ...make({
        position: 1,
        status: 'WaitingForSellerConfirmation',
        confirmedAt: placed,
        lines: [{ offer: officeChair, quantity: 5 }],
      }),
      paymentId: '-1',
    },
    make({ position: 2, ...accepted }),
    make({
      position: 3,
      status: 'PaymentCompleted',
      type: 'Bid',
      confirmedAt: new Date('2025-12-01T10:00:00+05:30'),
      lines: [{ offer: laserPrinter, quantity: 2, dispatched: 2, received: 2 }],
    }),
    make({
      position: 4,
      status: 'WaitingForSellerPayment',
      confirmedAt: placed,
      lines: [{ offer: officeChair, quantity: 4 }],
    }),
    {
      ...make({ position: 5, ...accepted }),
      cancellation_requested: 'Y',
      cancellation_reason: 'Ordered twice by mistake',
    },
    withMarks(lampOrder) as Order,
  ];
}
