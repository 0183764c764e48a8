import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import '#marketplace/orders/searchForm/searchBar';
import '#modules/jqtbs_FORM_COMPONENTS';
import { widgets } from '#workspace/widgets/widgets';
import { openMarket } from '../market/market';
import { openForm } from '../suites/forms/stage';

async function search(text: string, list?: object): Promise<void> {
  await openMarket();
  await openForm({ formId: 'ZAV_SEARCH_FORM' });
  const getWidget = vi
    .spyOn(widgets, 'getWidget')
    .mockImplementation((id) => (id === 'ORDERS_APP' ? (list as never) : undefined));
  onTestFinished(() => getWidget.mockRestore());
  await page.getByLabelText('Order number').fill(text);
  (document.activeElement as HTMLElement).blur();
  const button = page.getByRole('button', { name: 'Search' });
  expect(button.element().querySelector('.flaticon-search')).toBeTruthy();
  await button.click();
}

it('filters the list of goods by the number', async () => {
  const applyFilter = vi.fn();
  await search('0002', { applyFilter });
  expect(applyFilter.mock.calls).toEqual([
    [
      [
        {
          columnId: 'contract_number',
          filterType: 'string',
          filterCondition: 'contains',
          value: '0002',
        },
      ],
    ],
  ]);
});

it('does nothing without that list', () => search('0002'));
