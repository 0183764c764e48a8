/*
 * Draws single rows of the service list with three templates in a real document, and checks their
 * buttons, data attributes, parameter texts and list head. `draw` lays changed cells over the
 * `placed` order and replaces the whole body, so the selectors that follow see only the latest
 * row.
 */
import { beforeEach, expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './seller_service_fullfilltemplate.vqtpl';
import './seller_service_fullfilltemplate_Old.vqtpl';

beforeEach(() => {
  // Each text equals its key, so the tests don't depend on the wording.
  const keys = ['ACCEPT_TEMP', 'TRACK_TEMP', 'NO_AVAIL_ORDERS'];
  VRB.addBundle('fulfilment', Object.fromEntries(keys.map((key) => [key, key])));
});

const [desktop, phone, earlier] = [
  'seller_service_fullfilltemplate',
  'seller_service_fullfill_mobile_template',
  'seller_service_fullfilltemplate_Old',
];

/**
 * The keys are positions in the row. The buttons get their data from here: 0 is the order number,
 * 8 the stage, 10 the status, 17 the total value, 24 the offering type, 25 the payment and 26 its
 * charge.
 */
const placed = {
  0: 'CN-1',
  8: 'OrderPlaced',
  9: 'Direct',
  10: 'WaitingForSellerConfirmation',
  12: [
    {
      title: 'Guard',
      offer_params: [
        { type: 'core', display: 'SHIFT', values: ['day', 'late'], value: 'all DAY' },
        { type: 'other', display: 'material', values: ['x'], value: 'x' },
      ],
    },
  ],
  17: { value: '120.50', currency: 'INR' },
  24: 'services',
  25: 'PAY-1',
  26: '2.40',
};

/** Draws a row of these cells, by their position in the list. */
function draw(name: string, changes: Record<number, unknown> = {}, rowIndex = 1): void {
  const cells: Record<number, unknown> = { ...placed, ...changes };
  // A row has 28 cells, and those not given have an undefined value. Each cell repeats the row's
  // index, which is 1 by default, so that no list head is drawn.
  const record = Array.from({ length: 28 }, (_, index) => ({ VALUE: cells[index], rowIndex }));
  document.body.innerHTML =
    templates[`zav/fulfilment/services/${name}`]?.({ record, totalRecords: 18 }) ?? '';
}

const plain = (text: string | null) => (text ?? '').replace(/\s+/g, ' ').trim();
const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => plain(textContent));
/**
 * The copy is a plain object, with names such as `orderNo` for `data-order-no`. It is empty if no
 * element matches.
 */
const dataOf = (selector: string) => ({
  ...document.querySelector<HTMLElement>(selector)?.dataset,
});

const onItsWay = { 8: 'OrderAccepted', 10: 'SellerAccepted' };

// A bid can't be rejected in the desktop and phone rows, but the earlier template still offers it.
// After acceptance, the phone row has no button at all.
it.each([
  [desktop, {}, ['Reject', 'ACCEPT_TEMP']],
  [phone, {}, ['Reject', 'ACCEPT_TEMP']],
  [earlier, {}, ['Reject', 'ACCEPT_TEMP']],
  [desktop, { 9: 'Bid' }, ['ACCEPT_TEMP']],
  [phone, { 9: 'Bid' }, ['ACCEPT_TEMP']],
  [earlier, { 9: 'Bid' }, ['Reject', 'ACCEPT_TEMP']],
  [desktop, onItsWay, ['TRACK_TEMP']],
  [phone, onItsWay, []],
  [earlier, onItsWay, ['TRACK_TEMP']],
])('%s with the cells %j has the buttons %j', (name, cells, buttons) => {
  draw(name, cells);
  expect(textsOf('.zav-order__actions button')).toEqual(buttons);
  if (!buttons.includes('ACCEPT_TEMP')) return;
  // The comparison is exact, so an additional data attribute on the button fails too.
  expect(dataOf('.accept-order-btn')).toEqual({
    orderNo: 'CN-1',
    totalValue: '120.50',
    paymentTransactionCharge: '2.40',
    paymentId: 'PAY-1',
    wfstage: 'OrderPlaced',
    wfstatus: 'WaitingForSellerConfirmation',
  });
  if (buttons.includes('Reject')) {
    expect(dataOf('.decline-order-btn')).toEqual({ orderNo: 'CN-1', offeringType: 'services' });
  }
});

// Only the `core` parameter is named here. Two templates join its `values`, day and late, while
// the earlier one shows its single `value`, turning "all DAY" into "All day".
it.each([
  [desktop, 'Shift: Day, Late'],
  [phone, 'Shift: Day, Late'],
  [earlier, 'Shift: All day'],
])('%s tells the core parameters of a service: "%s"', (name, text) => {
  draw(name);
  expect(textsOf('.zav-item > p')[0]).toBe(text);
  expect(textsOf('.zav-item > p')).toHaveLength(4);
});

it('the first row brings the head of the list, also when there are no orders', () => {
  // Cell 20 marks the list as empty. The head still shows 18, since its count comes from
  // `totalRecords` and not from the rows.
  draw(phone, { 20: true }, 0);
  expect(textsOf('.zav-orders-head__count')).toEqual(['(18)']);
  expect(textsOf('.no-data-alert')).toEqual(['NO_AVAIL_ORDERS']);
  expect(textsOf('.zav-order')).toEqual([]);
  draw(phone);
  expect(textsOf('.zav-orders-head')).toEqual([]);
});
