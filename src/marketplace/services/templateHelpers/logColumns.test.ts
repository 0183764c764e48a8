import { expect, it } from 'vitest';
import { canEditCycle } from '../sides';
import { cellKind, isColumnOpen } from './logColumns';

it.each([
  ['isActive', ['true'], 'checkbox'],
  ['sla_clause', [''], 'dropdown'],
  ['sla_instance', ['1'], 'label'],
  ['sla_amount', [''], 'FLOAT'],
  ['seller_comments', ['12'], 'text'],
  ['$from_date', ['8'], 'date'],
  ['$start_time', [''], 'time'],
  ['$left_at', [''], 'datetime'],
  ['$hours', [8], 'FLOAT'],
  ['$hours', ['', '8'], 'FLOAT'],
  ['$guarded', ['false'], 'checkbox'],
  ['$place', ['Gate 2'], 'text'],
  ['constructor', [undefined], 'text'],
])('the column "%s" with the values %j is drawn as %s', (column, values, kind) => {
  expect(cellKind(column, values)).toBe(kind);
});

const on = { isActive: 'true', sla_required: 'true' };
const off = { isActive: 'false', sla_required: 'false' };

it.each([
  // The cells of the seller, then those of the consignee, each with the row's switches on and off.
  ['isActive', true, true, true, true],
  ['$hours', true, false, true, false],
  ['seller_comments', true, false, false, false],
  ['consignee_comments', false, false, true, true],
  ['crac_deduction_amount', false, false, true, true],
  ['sla_required', false, false, true, true],
  ['sla_clause', false, false, true, false],
  ['sla_amount', false, false, true, false],
  ['sla_instance', false, false, false, false],
])('who can edit the column "%s"', (column, ...expected) => {
  const open = (['Seller', 'Consignee'] as const).flatMap((side) =>
    [on, off].map((row) => isColumnOpen(side, column, { entered: row, approved: row })),
  );
  expect(open).toEqual(expected);
});

it.each([
  ['DRAFT', false, false],
  ['OPEN', true, true],
  ['waiting_for_consignee_review', false, true],
  ['SELLER_REVIEWED', false, true],
  ['CONSIGNEE_REVIEWED', true, false],
  ['CONSIGNEE_APPROVED', false, false],
  [undefined, true, true],
])(
  'a week in the state "%s" is open for the seller: %s, for the consignee: %s',
  (status, ...open) => {
    expect([canEditCycle('Seller', status), canEditCycle('Consignee', status)]).toEqual(open);
  },
);
