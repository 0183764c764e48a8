/*
 * Opens a nested grouping list in a real browser page and checks what it draws, which requests it
 * sends and which events it fires. A fake server answers from fixed groups and records while the
 * request is still being made, so most tests can look at the page right after they expand a row.
 * The requests and the switch that makes the server fail live in one shared object, which is reset
 * after each test. A test calls `open` before anything else, because that also sets the function
 * that removes the list at the end.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, expect, test, vi } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import type { SelectionType } from '#workspace/widgets/viewRecords';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import { takeRequests } from '../../../toolkit/requests/requestFixture';
import { QMM } from '../../../widgets/multiView/multiViewModel';
import { openList } from '../panel/listFixture';
import type { AdvancedGroupingGrid } from './advancedGroupingGrid';
import './advancedGroupingGrid';

const leaf = { IS_LEAF: 'true' };
/**
 * The headers that the list sends for this group contain `DUE: 'a'`, so the part after the second
 * separator is not in the filter value.
 */
const due = { id: 'P/1/D', GRP_HEADER: 'DUE::::a::::b', ...leaf };
/**
 * It is marked as a leaf and still has a child. The list has to go by the child here, and open
 * into another level of groups instead of asking for records.
 */
const amount = { id: 'P/1', GRP_HEADER: 'AMT::::1', CHILD: [due], ...leaf };
/**
 * Pune takes three steps to reach its records, while Agra opens straight into them. Tests that
 * only need records therefore expand row 1.
 */
const groups = [
  { id: 'P', GRP_HEADER: 'CITY::::Pune', CHILD: [amount] },
  // The servers send an empty text for an empty list.
  { id: 'A', GRP_HEADER: 'CITY::::Agra', CHILD: '', ...leaf },
];

/** A group has 60 records, of which the server sends 45 at a time. */
const parcels = Array.from({ length: 60 }, (_, index) => ({ id: index + 1, NO: `N-${index}` }));

const server = { sent: [] as RequestParams[], isDown: false };

takeRequests(({ params, success, failure }) => {
  const { start = 0 } = params as { start?: number };
  // The copy keeps the parameters as they were when the request was sent, even if the caller
  // changes its object later.
  server.sent.push({ ...params });
  const isGroup = params.DATA_REQ_TYPE === 'CHILDDATA';
  // The first request for a group has no start and gets records 0 to 44. One with start 45 gets
  // the remaining 15, and the total of 60 tells the list when it has them all.
  const value = {
    ALL_RECORDS: isGroup ? parcels.slice(start, start + 45) : groups,
    TOTAL_COUNT: isGroup ? parcels.length : groups.length,
  };
  const responseText = JSON.stringify({ response: { value } });
  if (server.isDown) failure?.({ status: 500, responseText: '' }, {} as never);
  else success?.({ status: 200, responseText }, {} as never);
});

let close: () => void;

function open(FLD_SELECTION_TYPE?: SelectionType): AdvancedGroupingGrid {
  const { renderer, grid } = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_SELECTION_TYPE,
    FLD_COLUMN_LIST: [
      { FLD_COLUMN_ID: 'CITY', FLD_GROUPED_IND: 'Y', FLD_REL_POS_IN_GROUP: 'BEFORE_NO' },
      { FLD_COLUMN_ID: 'NO' },
    ],
  });
  close = () => renderer.destroy();
  return grid as AdvancedGroupingGrid;
}

const asked = () => server.sent.filter(({ DATA_REQ_TYPE }) => DATA_REQ_TYPE === 'CHILDDATA');
/**
 * With several groups open, this finds the first one in the document, which need not be the one
 * opened last.
 */
const innermost = () => document.querySelector<HTMLElement>('.ag-inner-grid-final .vq-grid-box');
const records = () => innermost()?.querySelectorAll('tr[data-row-index]').length;

/** Opens the first closed group below the open ones. */
const openDeeper = () =>
  document.querySelector<HTMLElement>('.ag-inner-grid button[aria-expanded=false]')?.click();

afterEach(() => {
  close();
  // The request handler holds on to this object, so its contents are replaced and not the object
  // itself.
  Object.assign(server, { sent: [], isDown: false });
  vi.restoreAllMocks();
});

test('icons at the end of the records have a title of their own', () => {
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_ACTION: 'Action',
    LBL_CONTEXTACTION_HEADER: 'More actions',
  });
  const icon = { menu_id: 'PRINT', display_key_nm: 'PRINT', context_type: 'ICON' };
  vi.spyOn(QMM, 'getContextMenuList').mockReturnValue([{ child_nodes: [icon] }]);
  expect(open().recordColumns.at(-1)).toMatchObject({ id: 'ACTION', header: 'More actions' });
});

test('groups open level by level, and only the innermost one asks for its records', () => {
  const grid = open();
  const heard: unknown[] = [];
  grid.on('onRowExpand', (_grid, { id }, headers) => void heard.push(id, headers));
  grid.on('onRowCollapse', (_grid, headers, column) => void heard.push(headers, column));
  grid.expander.expandRow(0);
  openDeeper();
  expect(asked()).toEqual([]);
  openDeeper();
  const headers = { CITY: 'Pune', AMT: '1', DUE: 'a' };
  expect(asked().map(({ GROUP_FILTERS }) => GROUP_FILTERS)).toEqual([JSON.stringify(headers)]);
  grid.expander.collapseRow(0);
  // Each event adds two entries. The last four are those of the third expansion and of one
  // collapse, so closing the outer group reports neither of the groups inside it.
  expect(heard.slice(-4)).toEqual(['P/1/D', headers, { CITY: 'Pune' }, 'CITY']);
  // Only the outer list is left, since collapsing a group also takes the lists nested in it out of
  // the page.
  expect(document.querySelectorAll('.vq-grid-panel')).toHaveLength(1);
});

test('a click anywhere on a group opens it, and the second one of a double click leaves it open', () => {
  const grid = open();
  const click = (detail = 1) =>
    [...document.querySelectorAll('td.x-grid3-td-GRP_HEADER')]
      .find(({ textContent }) => textContent?.includes('AMT'))
      ?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  const openGroups = () => document.querySelectorAll('[aria-expanded=true]').length;
  grid.expander.expandRow(0);
  // One group is open at the start. The first click opens AMT, which makes two, the click with
  // detail 2 changes nothing, and the next single click closes AMT again, which leaves one.
  const counts = [1, 2, 1].map((detail) => {
    click(detail);
    return openGroups();
  });
  expect(counts).toEqual([2, 2, 1]);
});

test('the columns of open groups follow the width of the list', () => {
  const grid = open();
  grid.expander.expandRow(1);
  const row = innermost()?.querySelector('tr');
  const widthOf = (line?: Element | null) => line?.lastElementChild?.getBoundingClientRect().width;
  grid.cm.setWidth(grid.cm.count() - 1, 321);
  expect(widthOf(row)).toBe(323);
  // The row has to be the same element as before, so a new width must reach the open groups
  // without drawing their records again.
  expect(innermost()?.querySelector('tr')).toBe(row);
});

test('a group has the next records as the user scrolls to the end', async () => {
  open().expander.expandRow(1);
  expect([records(), asked()[0]?.limit]).toEqual([45, undefined]);
  const box = innermost() as HTMLElement;
  // The box has to be lower than its 45 rows, or there would be nothing to scroll and no second
  // request.
  expect(box.offsetHeight).toBe(100);
  box.scrollTop = box.scrollHeight;
  // The browser reports scrolling later, so this is the one result that a test has to wait for.
  await expect.poll(records).toBe(60);
  expect(asked()[1]).toMatchObject({ start: 45, limit: 45 });
});

test('a group whose records do not come stays empty, and asks again when it opens anew', () => {
  const { expander } = open();
  server.isDown = true;
  expander.expandRow(1);
  // A count of 0 rather than undefined shows that the nested list was made and merely has no rows.
  expect([records(), innermost()?.textContent]).toEqual([0, '']);
  server.isDown = false;
  expander.collapseRow(1);
  expander.expandRow(1);
  expect(records()).toBe(45);
});

test('clicks on a record reach business code, and none of them the list around it', () => {
  const grid = open();
  const heard: unknown[] = [];
  // The listener for "cellclick" is there to prove a silence: the expected list below has no such
  // entry, so the outer list does not take the click for one on its own cells.
  for (const name of ['advGrpGridChildRowClick', 'advGrpGridChildContextClick', 'cellclick']) {
    grid.on(name, (_inner: GridPanel, row: number) => void heard.push(name, row));
  }
  grid.expander.expandRow(1);
  // A record has a single cell here, because CITY stands in the title of the group, so the third
  // cell belongs to row 2.
  const cell = innermost()?.querySelectorAll('td')[2];
  for (const name of ['click', 'contextmenu']) {
    cell?.dispatchEvent(new MouseEvent(name, { bubbles: true, cancelable: true }));
  }
  expect(heard).toEqual(['advGrpGridChildRowClick', 2, 'advGrpGridChildContextClick', 2]);
});

// The lists hold what is selected after two presses in Agra, and after a third one in Pune. The
// server sends the same records for both groups, so N-1 can occur twice. With single selection, a
// press in one group also clears the other.
test.each<[SelectionType | undefined, string[], string[]]>([
  ['ROW_SINGLE', ['N-2'], ['N-1']],
  ['ROW_MULTIPLE', ['N-1', 'N-2'], ['N-1', 'N-2', 'N-1']],
  [undefined, [], []],
])(
  'with "%s" the selection of the list has the records selected in its groups',
  (type, one, two) => {
    const grid = open(type);
    const select = (row: number) =>
      innermost()
        ?.querySelector(`tr[data-row-index="${row}"]`)
        ?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    const selected = () => grid.getSelectedData().map((record) => (record as { NO: string }).NO);
    grid.expander.expandRow(1);
    select(1);
    select(2);
    expect(selected()).toEqual(one);
    grid.expander.expandRow(0);
    openDeeper();
    openDeeper();
    // The groups that were opened last stand above the others.
    select(1);
    expect(selected()).toEqual(two);
    grid.expander.collapseRow(0);
    // Closing Pune takes away just the record selected in it, the last of the list. With single
    // selection nothing is left.
    expect(selected()).toEqual(two.slice(0, -1));
    grid.selectionModel.clearSelections();
    expect(selected()).toEqual([]);
  },
);

test('a filter offers the values by which the groups are made, and those of the records on show', () => {
  const grid = open();
  // AMT has a value although its group is still closed, since the groups of all levels came with
  // the first answer. NO has none until records are loaded, and then 45 values, not 60.
  expect([grid.valuesOf('AMT'), grid.valuesOf('NO')]).toEqual([['1'], []]);
  grid.expander.expandRow(1);
  expect([grid.valuesOf('CITY').slice(0, 2), grid.valuesOf('NO').length]).toEqual([
    ['Pune', 'Agra'],
    45,
  ]);
});

test('groups that do not come leave the earlier ones, with their columns', () => {
  const grid = open();
  const columns = () => grid.cm.columns.map(({ id }) => id);
  const before = columns();
  server.isDown = true;
  grid.groupBy(['NO']);
  server.isDown = false;
  // `groupBy` arranges the columns before the answer comes, so a failure has to put back both the
  // grouping and the columns of the last groups that were loaded.
  expect([grid.grouping, columns()]).toEqual([['CITY'], before]);
  grid.groupBy(['NO']);
  expect(server.sent.at(-1)?.GROUPS).toBe('{"COLUMN_IDS":["NO"]}');
  expect([grid.grouping, columns()]).not.toEqual([['CITY'], before]);
});

test('columns that have a fixed position among the groups keep it', () => {
  const grid = open();
  expect(grid.validateSelection(['CITY', 'NO'])).toBe(true);
  // Replacing the message keeps a dialog from opening, and records the text for the check at the
  // end.
  const show = vi.spyOn(grid, 'showMessage').mockReturnValue();
  expect(grid.validateSelection(['NO', 'CITY'])).toBe(false);
  expect(grid.validateSelection(['CITY', 'CITY'])).toBe(false);
  // The first call comes from the wrong order, NO before CITY. Its text names CITY first, as the
  // setting BEFORE_NO demands.
  expect(show.mock.calls[0]?.[0]).toMatch(/CITY.*NO/);
});
