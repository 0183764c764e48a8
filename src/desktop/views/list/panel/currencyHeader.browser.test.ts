import { expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { Column } from '../../../toolkit/grid/column';
import { withCurrency } from './currencyHeader';

test('a column in the currency of the user names it beside its newest title', () => {
  vi.spyOn(preferences, 'getEquivalentCurrency').mockReturnValue('INR');
  const column = new Column(withCurrency({ id: 'EQUIV_AMT', header: 'Amount' }, 'L1__GRID'));
  const title = () => (column.drawHeader() as HTMLElement).textContent;
  expect(title()).toBe('Amount\u00a0INR');
  column.header = 'Amount <b>today</b>';
  expect(title()).toBe('Amount <b>today</b>\u00a0INR');
});
