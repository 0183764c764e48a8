/*
 * Runs the group view in a browser against prepared answers. `show` queues an answer, opens the
 * view and waits for its first row; the tests then compare the texts of visible rows and work the
 * boxes by their labels. A group's title and count run together in these texts, so 'Pune2' is the
 * group Pune with two records. The type import of the view vanishes when compiled, so the plain
 * import beside it is what runs the module.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsShown } from '../../widgets/widgetFixture';
import { answerData, handle, offerMenu, requestsSent, showView } from '../shared/viewFixture';
import type { GroupView } from './groupView';
import './groupView';

const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_CHANNEL_ID: 'A',
  ...more,
});

const view: ViewMetadata = {
  FLD_VIEW_TYPE: 'GROUP',
  FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
  FLD_GROUPING_COLUMNS: ['CITY'],
  FLD_COLUMN_LIST: [
    column('NO', { FLD_DD_REQ_IND: 'Y' }),
    column('CITY'),
    column('AMT', { FLD_DATA_TYPE: 'float' }),
    column('PAID', { FLD_DATA_TYPE: 'boolcheck' }),
  ],
};

/**
 * The cities alternate, so grouping has to bring records together that arrive apart.
 */
const records = [
  { NO: 'N-01', CITY: 'Pune', AMT: 1234.5, PAID: 'Y' },
  { NO: 'N-02', CITY: 'Agra', AMT: 0 },
  { NO: 'N-03', CITY: 'Pune', AMT: 3 },
  { NO: 'N-04', CITY: 'Agra', AMT: 4 },
];

/**
 * The answer must be queued before the view is shown, since opening it sends the request.
 * `changes` replace whole fields of the base view.
 */
async function show(changes: ViewMetadata = {}, answer: object[] = records) {
  await answerData({ records: answer });
  const { view: shown } = showView({ ...view, ...changes });
  await expect.poll(() => find('.web-tree tbody tr')).not.toBeNull();
  return shown as unknown as GroupView;
}

const rowsShown = () => textsShown('.web-tree tbody tr');
/**
 * Without `exact`, a name would also match boxes whose labels merely contain it.
 */
const boxOf = (name: string) => page.getByRole('checkbox', { name, exact: true });
const tick = (name: string) => userEvent.click(boxOf(name));
const isTicked = (name: string) => (boxOf(name).element() as HTMLInputElement).checked;
const chosen = ({ store }: GroupView) => store?.getSelectedData().map(({ NO }) => NO);

it('groups open by their titles, and only its own click changes the box of all', async () => {
  const group = await show();
  expect(rowsShown()).toEqual(['Pune2', 'Agra2']);
  expect((await requestsSent())[0]).toMatchObject({ limit: '45', start: '0' });
  // A double click has to open the group just once; if both clicks counted, it would be closed
  // again.
  await userEvent.dblClick(page.getByRole('button', { name: 'Pune' }));
  expect(rowsShown()).toEqual(['Pune2', 'N-011,234.50', 'N-033.00', 'Agra2']);
  // Ticking both records of Pune ticks its group, and ticking Agra completes the selection. The
  // box of all still stays unticked, as only a click on it may change it.
  for (const name of ['N-01', 'N-03', 'Agra']) await tick(name);
  expect([isTicked('Pune'), isTicked('Select all')]).toEqual([true, false]);
  // The first click ticks the box and selects all, the second clears everything, including the
  // groups' boxes.
  await tick('Select all');
  await tick('Select all');
  expect([chosen(group), isTicked('Agra')]).toEqual([[], false]);
});

it('groups stand inside groups, and what came selected starts so', async () => {
  const arrived = records.map((record) => ({ ...record, CHECKED: record.CITY === 'Pune' }));
  const group = await show({ FLD_GROUPING_COLUMNS: ['CITY', 'AMT'] }, arrived);
  expect([chosen(group), isTicked('Pune'), isTicked('Agra')]).toEqual([
    ['N-01', 'N-03'],
    true,
    false,
  ]);
  const toggle = (name: string) => userEvent.click(page.getByRole('button', { name }));
  await toggle('Pune');
  await toggle('1,234.50');
  // '1,234.501' is the title 1,234.50 with a count of 1. The other amount is still closed, so its
  // record N-03 does not show.
  expect(rowsShown()).toEqual(['Pune2', '1,234.501', 'N-01', '3.001', 'Agra2']);
  // Clearing a record clears the groups above it, here the amount and the city, but not the
  // neighbouring amount.
  await tick('N-01');
  expect([isTicked('1,234.50'), isTicked('Pune'), isTicked('3.00')]).toEqual([false, false, true]);
  // N-01 came selected and has been cleared, so the store lists it as one removal.
  expect(group.store?.removeUpdatedData).toHaveLength(1);
  // Closing and opening the outer group brings back the same five rows, so the inner group has
  // remained open.
  await toggle('Pune');
  await toggle('Pune');
  expect(rowsShown()).toHaveLength(5);
  await tick('N-01');
  expect(isTicked('Pune')).toBe(true);
});

it('a new answer starts with new groups and no selection', async () => {
  const group = await show();
  await tick('Select all');
  // Two answers are queued for the two reloads below: one record, then none.
  await answerData({ records: records.slice(1, 2) }, { records: [] });
  group.reloadData();
  await expect.poll(rowsShown).toEqual(['Agra1']);
  expect([chosen(group), isTicked('Select all')]).toEqual([[], false]);
  group.reloadData();
  await expect.poll(() => textsShown('.web-view__message')).toHaveLength(1);
});

it('groups stay open when their records come again', async () => {
  const group = await show({ FLD_GROUPING_COLUMNS: ['CITY', 'NO'] });
  // Agra is clicked twice around N-02, which leaves N-02 open inside a closed group.
  for (const name of ['Pune', 'N-03', 'Agra', 'N-02', 'Agra']) {
    await userEvent.click(page.getByRole('button', { name }));
  }
  // Null and a missing city fall into one group titled '--'. It comes first and moves Pune from
  // index 0 to 1, so open groups cannot be recognised by their row ids alone.
  await answerData({ records: [{ NO: 'N-00', CITY: null }, { NO: 'N-05' }, ...records] });
  group.reloadData();
  const opened = ['Pune2', 'N-011', 'N-031', '3.00'];
  await expect.poll(rowsShown).toEqual(['--2', ...opened, 'Agra2']);
  await userEvent.click(page.getByRole('button', { name: 'Agra' }));
  // Opening Agra shows the record of N-02 at once, since that group was left open inside it.
  expect(rowsShown().slice(-4)).toEqual(['Agra2', 'N-021', '0.00', 'N-041']);
});

it('shows also the records that the first answer has left out, as far as the server has them', async () => {
  // The first answer holds two records but tells of 60, more than the limit of 45. The view then
  // asks again from 0 with a limit of 60, not just for the rest.
  await answerData({ records: records.slice(0, 2), total: 60 }, { records, total: 60 });
  showView(view);
  await expect.poll(rowsShown).toEqual(['Pune2', 'Agra2']);
  expect((await requestsSent()).map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '45'],
    ['0', '60'],
  ]);
});

it('a click tells of its record once, on a link, a cell and an entry of the menu', async () => {
  const clicks = handle(VWEC.CELL_CLICK);
  const menuClicks = handle(VWEC.CONTEXT_CLICK);
  offerMenu('CALL');
  await show({ FLD_GROUPING_COLUMNS: '', FLD_SELECTION_TYPE: '' });
  // Without grouping, the first row is a record, and the city is an ordinary cell again.
  expect(rowsShown()[0]).toBe('N-01Pune1,234.50CALL');
  expect(find('[column_id="PAID"] > input')).toMatchObject({ checked: true, disabled: true });
  // Each target gets a double click, yet each may report only once. The link adds its column id,
  // the plain cell does not, and the menu entry raises only the menu's event.
  for (const selector of ['a.drilldown', 'td[column_id="AMT"]', '.wux-type-menu > a']) {
    await userEvent.dblClick(find(selector));
  }
  const record = expect.objectContaining({ NO: 'N-01' });
  const subRecord = undefined;
  expect(clicks.mock.calls).toEqual([
    [{ record, columnId: 'NO', subRecord }],
    [{ record, subRecord }],
  ]);
  expect(menuClicks.mock.calls).toEqual([[{ record, subRecord, MENU_ID: 'CALL' }]]);
});
