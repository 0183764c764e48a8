/*
 * Checks that inShownOrder sorts values by the rule of their type and keeps missing ones last in
 * both directions.
 */
import { expect, it } from 'vitest';
import { inShownOrder } from './shownOrder';

const sorted = (values: unknown[], type?: string, direction: 'ASC' | 'DESC' = 'ASC') =>
  inShownOrder(values, (value) => value, { type, direction });

it.each([
  ['amount', ['-3', '9.5', '1,000.00', '']],
  ['float', [2, '10', 'unknown']],
  ['date', ['31/01/2025', '2/2/2025', '01/02/2026', '01/02/2026 08:30:00', undefined]],
  ['string', ['apple', 'Banana', 'P-9', 'P-10', null]],
  [undefined, ['', '31/01/2025'].reverse()],
])('values of the type %s, the missing ones last', (type, expected) => {
  // The input is the expected list reversed, so a sort that does nothing fails. The float
  // "unknown" is no number and counts as missing.
  expect(sorted([...expected].reverse(), type)).toEqual(expected);
});

it('the other way round the missing values still come last', () => {
  expect(sorted(['', '1', '2'], 'int', 'DESC')).toEqual(['2', '1', '']);
});
