/*
 * Checks that the currency column widens for its currency text and builds its title anew from the
 * current header at each drawing.
 */
import { expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { Column } from '../../../toolkit/grid/column';
import { withCurrency } from './currencyHeader';

test('a column in the currency of the user names it beside its newest title, and has room for it', () => {
  vi.spyOn(preferences, 'getEquivalentCurrency').mockReturnValue('INR');
  const settings = { id: 'EQUIV_AMT', header: 'Amount', width: 100 };
  const column = new Column(withCurrency(settings, 'L1__GRID'));
  expect(column.width).toBeGreaterThan(110);
  const title = () => (column.drawHeader() as HTMLElement).textContent;
  expect(title()).toBe('Amount\u00a0INR');
  column.header = 'Amount <b>today</b>';
  // The header is appended as a string, which becomes a text node, so the tags show up as plain
  // characters.
  expect(title()).toBe('Amount <b>today</b>\u00a0INR');
});
