/*
 * Checks the pure rules of the log table with plain data, without a screen or a server: what a
 * save sends, the SLA amounts, the numbering of clause uses and the choice of columns. The cases
 * are small tables of input and expected output, so a new edge case mostly needs just another
 * line.
 */
import { expect, it } from 'vitest';
import type { ChosenService } from '../../../chosen/chosenService';
import { anySlot, logTableColumns } from '../../../templateHelpers/tableColumns';
import { type ClauseUse, withClause } from './clauseNumbers';
import { logUpdates } from './logUpdates';
import { slaSummary } from './slaSummary';

/**
 * The id in here differs on purpose from the model's key 1042. The expected row has 1042, which
 * proves that the key is sent and not this field.
 */
const changedRow = {
  dataModified: true,
  service_log_id: '9',
  $hours: '6',
  isActive: false,
  seller_comments: 'Late',
  consignee_comments: 'Seen',
  crac_deduction_amount: '450',
  sla_required: true,
  sla_clause: 'LATE',
  sla_instance: '1',
  sla_amount: '300',
};

const sameForBoth = {
  crac_deduction_amount: '450',
  sla_clause_id: 'LATE',
  sla_instance: '1',
  sla_amount: '300',
  sla_required: 'true',
  is_delivered: 'false',
};

it.each([
  ['Seller', { seller_comments: 'Late', seller_entered_data: { $hours: '6' } }],
  ['Consignee', { consignee_comments: 'Seen', consignee_approved_data: { $hours: '6' } }],
] as const)("the %s's save has the changed rows in order, and each value once", (side, own) => {
  // JavaScript lists integer-like keys first, in ascending order, so 71 comes before 1042 and B-1
  // last. Comparing with B-1 gives NaN, which the sort takes as equal.
  const model = { 'B-1': { $hours: '1' }, 1042: changedRow, 71: { $hours: '7' } };
  const before = structuredClone(model);
  const [first, second] = logUpdates(side, model);
  expect(first).toMatchObject({ service_log_id: '71' });
  expect(second).toEqual({ ...sameForBoth, ...own, service_log_id: '1042' });
  // The names are compared as well, because toEqual would overlook an extra field that is
  // undefined.
  expect(Object.keys(second ?? {})).toEqual([
    ...Object.keys(sameForBoth),
    ...Object.keys(own),
    'service_log_id',
  ]);
  expect(model).toEqual(before);
  expect(logUpdates(side, {})).toEqual([]);
});

const service = (value?: string): ChosenService => ({
  order: { contract: { number: 'CN-1' } },
  consignee: {
    parentShipment: {
      shipment_items: [
        { order_item_id: 70, totalPrice: { value: '9' } },
        { order_item_id: 71, totalPrice: { value } },
      ],
    },
  },
});

// In the second case the cap is a tenth of 142500, so 14250, and 800 taken off leaves 13450. The
// id '71' has to match the number 71; the item before it would give a value of 9.00.
it.each([
  ['1000', 25.5, ['1000.00', '100.00', '25.50', '74.50']],
  ['142,500.00', '800.00', ['142500.00', '14250.00', '800.00', '13450.00']],
  [undefined, undefined, ['0.00', '0.00', '0.00', '0.00']],
])('a service worth %s, of which %s is taken off, has these amounts', (value, used, amounts) => {
  const summary = slaSummary(service(value), {
    SELECTED_ORDER_ITEM_ID: '71',
    sla_total_amount: used,
  });
  expect([
    summary.order_total_value,
    summary.order_total_SLA_value,
    summary.Order_SLA_amount_consumned,
    summary.Order_SLA_amount_remaining,
  ]).toEqual(amounts);
});

/**
 * The last character is the number, so 'A2' is the second use of A, and '0' is a row without a
 * clause.
 */
const uses = (text: string): ClauseUse[] =>
  text.split(' ').map((use) => ({ clause: use.slice(0, -1), instance: Number(use.slice(-1)) }));

// In the first case, row 1 gives up A2, so A3 moves down to A2. B has one use already, so the row
// becomes B2.
it.each([
  ['A1 A2 A3 B1', 1, 'B', 'A1 B2 A2 B1'],
  ['A1 A2 A3 0', 0, '', '0 A1 A2 0'],
  ['A2 0 A1 B1', 1, 'A', 'A2 A3 A1 B1'],
  ['A1 0', 1, '', 'A1 0'],
])('%s: when row %s applies "%s", the uses are %s', (before, changed, clause, after) => {
  expect(withClause(uses(before), changed, clause)).toEqual(uses(after));
});

it('the table has the columns of all rows, and one for slots if any row has a slot', () => {
  const rows = [
    { service_log_id: 1, consignee_approved_data: { $hours: 8, isActive: 'true' } },
    { service_log_id: 2, slot_id: 'Car 1', consignee_approved_data: { $km: 3, isActive: 'true' } },
    { service_log_id: 3 },
  ];
  expect(logTableColumns(rows)).toEqual(['$hours', 'isActive', '$km']);
  expect(rows.map((row) => anySlot([row]))).toEqual(['', 'Car 1', '']);
  expect(anySlot(rows)).toBe('Car 1');
});
