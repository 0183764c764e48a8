/*
 * Checks the outlook table in a real browser, from the prepared answers to the texts, signs and
 * events that come out. The tests share one set of columns and two records, and read the cells of
 * all rows as one flat list. Those about sorting and further records also compare the requests
 * that were sent.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsShown } from '../../widgets/widgetFixture';
import { answerData, handle, offerMenu, requestsSent, showView } from '../shared/viewFixture';
import './outlookView';

/**
 * The extra settings come last, so they can override the defaults.
 */
const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_CHANNEL_ID: 'A',
  ...more,
});

const view: ViewMetadata = {
  FLD_VIEW_TYPE: 'OUTLOOK',
  FLD_COLUMN_LIST: [
    column('NAME', { FLD_DD_REQ_IND: 'Y', FLD_HIDDEN_IND: 'Y' }),
    column('SECRET', { FLD_HIDDEN_IND: 'Y' }),
    column('CITY', { FLD_SORTABLE_IND: 'Y', FLD_COLUMN_DISPLAY_NAME_KEY: 'CITY' }),
    column('RATINGS_CURR'),
    column('PRICE_TGT_CURR', { FLD_DATA_TYPE: 'float' }),
  ],
};

const records = [
  { NAME: '<i>A</i>', CITY: 'Pune', SECRET: 's', RATINGS_CURR: 'SU', PRICE_TGT_CURR: 1200 },
  { NAME: 'B', RATINGS_CURR: 'XX', PRICE_TGT_CURR: 0 },
];

const cells = () => textsShown('.web-outlook tbody td');

it('shows ratings and targets by their signs, and tells of the record of each click once', async () => {
  const clicks = handle(VWEC.CELL_CLICK);
  const menuClicks = handle(VWEC.CONTEXT_CLICK);
  offerMenu('CALL', 'RATE');
  await answerData({ records });
  showView(view);
  const menu = 'CALLRATE';
  await expect
    .poll(cells)
    .toEqual(['<i>A</i>', 'Pune', 'SU', '1,200.00', menu, 'B', '', '', '0.00', menu]);
  expect(find('.icon01-red > em').textContent).toBe('SU');
  expect(document.querySelectorAll('#td_1 > .sign[title="up"]')).toHaveLength(1);
  expect(find('.wux-type-menu').getAttribute('width')).toBe('30%');
  expect(find('[menu-id="CALL"]')).toHaveAccessibleName('CALL, <i>A</i>');
  await userEvent.click(page.getByText('B', { exact: true }));
  // A double click makes two clicks but may raise only one event.
  await userEvent.dblClick(page.getByText('Pune'));
  await userEvent.dblClick(find('[menu-id="RATE"][record_curr="1"]'));
  const [first, second] = records.map((record) => expect.objectContaining(record));
  // The list is compared after the menu was clicked too, so it also shows that a menu entry raises
  // no cell click.
  expect(clicks.mock.calls).toEqual([[{ record: second }], [{ record: first }]]);
  expect(menuClicks.mock.calls).toEqual([[{ record: second, MENU_ID: 'RATE' }]]);
});

it('the head sorts, first rising and then falling, and nothing found has a row of its own', async () => {
  // One answer each for the first load, the rising order and the falling order.
  await answerData({ records }, { records }, { records: [] });
  showView(view);
  const order = () => document.querySelector('th[aria-sort]')?.ariaSort;
  // Two records with four visible columns each.
  await expect.poll(cells).toHaveLength(8);
  await userEvent.click(page.getByRole('button'));
  await expect.poll(order).toBe('ascending');
  await userEvent.click(page.getByRole('button'));
  await expect.poll(order).toBe('descending');
  // Needs no poll: loadData marks the order and replaces the rows in the same run.
  expect(cells()).toEqual(['No data avilable at this time.']);
  const asked = (await requestsSent()).map(({ sort, dir, start }) => [sort, dir, start]);
  // The first request is left out, as it comes before any sorting. Both others start again at 0.
  expect(asked.slice(1)).toEqual([
    ['CITY', 'ASC', '0'],
    ['CITY', 'DESC', '0'],
  ]);
});

it('columns that name the same parent share its title', async () => {
  await answerData({ records });
  const below = { PARENT_ID: 'OUTLOOK' };
  const title = (FLD_COLUMN_DISPLAY_NAME_KEY: string) => ({ FLD_COLUMN_DISPLAY_NAME_KEY });
  showView({
    ...view,
    FLD_COLUMN_LIST: [
      column('PAST', title('OUTLOOK')),
      column('RATINGS_PREV', { PARENT_ID: 'PAST', ...title('BEFORE') }),
      column('CITY', title('CITY')),
      column('RATINGS_CURR', { ...below, ...title('RATING') }),
      column('OUTLOOK', { PARENT_ID: 'FORECAST', ...title('OUTLOOK') }),
      column('FORECAST', title('FORECAST')),
      column('PRICE_TGT_CURR', { ...below, ...title('TARGET') }),
    ],
  });
  // PAST, OUTLOOK and FORECAST serve as parents and get no cells, which leaves four in each row.
  // The target has no data type here, so it stays 1200 instead of 1,200.00.
  await expect.poll(cells).toEqual(['', 'Pune', 'SU', '1200', '', '', '', '0']);
  expect(textsShown('thead tr')).toEqual(['OUTLOOKCITYOUTLOOK', 'BEFORERATINGTARGET']);
  const groups = document.querySelectorAll<HTMLTableCellElement>('[scope="colgroup"]');
  // The two parents have the same title but different ids, so they stay apart: one spans the
  // earlier rating, the other the current rating and the target, which are not neighbours in the
  // list.
  expect([...groups].map(({ colSpan }) => colSpan)).toEqual([1, 2]);
});

it('shows also the records that the first answer has left out', async () => {
  // The second request starts at 0 again and covers all 60, so its answer replaces the first row.
  // Appending would give 12 cells instead of 8.
  await answerData({ records: records.slice(1), total: 60 }, { records, total: 60 });
  showView(view);
  await expect.poll(cells).toHaveLength(8);
  expect((await requestsSent()).map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '45'],
    ['0', '60'],
  ]);
});
