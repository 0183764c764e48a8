import type { Order } from './order';
import type { Status } from './stages';

export const OFFERINGS = ['goods', 'services'] as const;
export type Offering = (typeof OFFERINGS)[number];

type Span = readonly [from: number, to: number];

/**
 * The hours since the confirmation of open orders. Sellers have 48 hours to accept, so much, some or little time is
 * left.
 */
const OPEN: Span[] = [
  [8, 22],
  [26, 34],
  [38, 45],
];
const days = (from: number, to: number): Span[] => [[from * 24, to * 24]];

/** The number of orders in each state, and the hours since they were confirmed. */
export const PLAN: Record<Status, Record<Offering, number> & { hours: Span[] }> = {
  WaitingForSellerConfirmation: { goods: 6, services: 3, hours: OPEN },
  WaitingForSellerPayment: { goods: 3, services: 1, hours: OPEN },
  WaitingForPaymentConfirmation: { goods: 2, services: 1, hours: OPEN },
  WaitingForEpbgConfirmation: { goods: 2, services: 0, hours: OPEN },
  OrderExpired: { goods: 2, services: 1, hours: days(3, 10) },
  SellerAccepted: { goods: 8, services: 4, hours: days(3, 12) },
  PartlyDispatched: { goods: 8, services: 4, hours: days(15, 30) },
  PaymentCompleted: { goods: 5, services: 2, hours: days(30, 70) },
  OrderCompleted: { goods: 3, services: 1, hours: days(75, 120) },
  OrderCancelled: { goods: 2, services: 1, hours: days(5, 60) },
  OrderRejected: { goods: 1, services: 0, hours: days(5, 60) },
};

/** The first generated orders of a state have these fields, so that every kind occurs. */
export const MARKS: Record<Offering, Partial<Record<Status, Partial<Order>[]>>> = {
  goods: {
    WaitingForSellerConfirmation: [{ amended: 'Y' }],
    SellerAccepted: [
      guaranteed('Yes', 'No'),
      guaranteed('verified', 'Yes'),
      guaranteed('partial_match', 'No'),
    ],
    PartlyDispatched: [{ amended: 'Y' }],
  },
  services: { SellerAccepted: [{}, guaranteed('Yes', 'No')] },
};

function guaranteed(isBidEpbgEnable: string, is_bidEpbg_issuer_Detail_filled: string) {
  const epbg_details = {
    bg_percentage_required: '3',
    advicory_bnk: 'Sample Bank',
    advicory_bnk_name: 'Station Road, Pune',
    advicory_bnk_ifsc: 'SMPL0000001',
  };
  return { isBidEpbgEnable, is_bidEpbg_issuer_Detail_filled, tender_details: { epbg_details } };
}
