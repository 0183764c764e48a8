import { expect, it } from 'vitest';
import { invoiceCell } from './invoiceCell';

const accepted = { wfStage: 'OrderAccepted' };

it.each([
  [3, 5, 'Y'],
  ['9', '10', 'Y'],
  ['10', '9', '--'],
  [5, 5, '--'],
  [undefined, 5, '--'],
  [0, 0, '--'],
])('%j of %j dispatched gives "%s"', (dispatched, quantity, cell) => {
  const order = { wfStage: 'FullfillmentInProgress', isBidEpbgEnable: 'No' };
  expect(invoiceCell(order, dispatched, quantity)).toBe(cell);
});

it.each([
  ['No', 'No', 'Y'],
  ['verified', undefined, 'Y'],
  ['partial_match', 'No', 'Y'],
  ['Yes', 'Yes', 'P'],
  ['Yes', 'No', 'N'],
  ['pending', 'Yes', 'P'],
  ['no', 'yes', 'N'],
  [undefined, undefined, 'N'],
])('a guarantee "%s" with the issuer flag "%s" marks the button "%s"', (state, flag, mark) => {
  const order = { ...accepted, isBidEpbgEnable: state, is_bidEpbg_issuer_Detail_filled: flag };
  expect(invoiceCell(order, 1, 2)).toBe(mark);
});

it.each(['OrderPlaced', 'OrderPaid', undefined])('the stage %s has no button', (wfStage) => {
  expect(invoiceCell({ wfStage }, 1, 2)).toBe('');
  expect(invoiceCell({ wfStage }, 2, 2)).toBe('--');
});

it('an order for services has no button', () => {
  const order = { ...accepted, isBidEpbgEnable: 'No', offering_type: 'services' };
  expect([invoiceCell(order, 1, 2), invoiceCell(order, 2, 2)]).toEqual(['', '']);
});
