import '../../../columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { RequestParams } from '#core/server/requestConfig';
import '../paging/pagingGrid';
import type { Field } from '../../../toolkit/fields/field';
import type { CheckItem } from '../../../toolkit/menu/checkItem';
import { hideMenus, type Menu } from '../../../toolkit/menu/menu';
import { openList } from '../panel/listFixture';
import { testServer } from '../panel/testServer';

vi.mock('../../../toolkit/requests/request', async (load) => ({
  ...(await load<object>()),
  request: (options: object) => testServer.request(options),
}));

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: 'string' | 'float' | 'date' | 'list') =>
  ({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_FILTER_ENABLE_IND: 'Y' }) as const;

const columns = [
  column('NO', 'string'),
  column('AMT', 'float'),
  column('DUE', 'date'),
  column('CITY', 'list'),
  { FLD_COLUMN_ID: 'PLAIN' },
];

let opened: ReturnType<typeof openList>;
const { sent } = testServer;
const headers = () => [...document.querySelectorAll<HTMLElement>('th[data-column-id]')];
const headerOf = (id: string) => headers().find(({ dataset }) => dataset.columnId === id);
const filtersIn = (fields: RequestParams = {}) =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => /^(FILTER|COLUMN_C|IS_F)/.test(name)));

/** Opens the menu of a header, and returns its entry for the filter. */
function openMenu(id: string): CheckItem | undefined {
  headerOf(id)?.querySelector<HTMLElement>('.vq-grid-menu-button')?.click();
  const { menu } = opened.grid.getView().headerMenu;
  return menu.getComponent('filters') as CheckItem | undefined;
}

async function enter(menu: Menu, itemId: string, text: string): Promise<void> {
  const [field] = menu.find('itemId', itemId) as Field[];
  await userEvent.fill(field?.input as HTMLElement, `${text}`);
  await userEvent.keyboard('{Enter}');
}

beforeEach(() => {
  testServer.records = ['Pune', 'Agra', 'Pune'].map((CITY, place) => ({ NO: `N-${place}`, CITY }));
  opened = openList({ FLD_VIEW_TYPE: 'PAGING', FLD_COLUMN_LIST: columns });
  sent.length = 0;
});

afterEach(() => {
  hideMenus();
  opened.renderer.destroy();
});

test('a number typed in the menu of a header filters the list, and a wrong one is marked', async () => {
  openMenu('AMT')?.openMenu(true);
  const { menu } = opened.grid.gridFilter?.getFilter('AMT') ?? {};
  await enter(menu as Menu, 'range-gt', '5x');
  const field = menu?.getComponent('range-gt') as Field;
  expect([field.isValid(), field.getMessage() !== '', menu?.hidden]).toEqual([false, true, false]);
  await enter(menu as Menu, 'range-gt', '500');
  await vi.waitFor(() => expect(sent).toHaveLength(1), 3000);
  expect(filtersIn(sent[0])).toEqual({
    IS_FILTER_FORM: 'true',
    COLUMN_COUNT: 1,
    FILTER1_FIELD: 'AMT',
    FILTER1_CONSTRAINT: '>',
    FILTER1_VALUE_TXT: '500',
  });
  expect(headers().map(({ classList }) => classList.contains('vq-filtered'))).toEqual([
    ...[false, true, false, false, false],
  ]);
});
