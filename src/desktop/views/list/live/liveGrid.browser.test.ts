/*
 * Tests a list of 10,000 rows that holds a part of them and draws only the lines near the place
 * where the user is. Requests are caught in sent, and answer or fail settles one by hand, so a
 * test can act between a request and its reply. Most tests call open, which draws the grid and
 * answers its first request, and then scrollTo, which waits for the scrolling to take effect and
 * answers any request that it caused. The variables sent, grid and owner are shared; the list is
 * emptied before and the owner destroyed after each test.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { RequestParams } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { afterPicture } from '#kit/document/page/afterPicture';
import { Emitter } from '../../../toolkit/base/emitter';
import { CheckSelection } from '../../../toolkit/grid/checkSelection';
import { Panel } from '../../../toolkit/panel/panel';
import type { RequestOptions } from '../../../toolkit/requests/request';
import { takeRequests } from '../../../toolkit/requests/requestFixture';
import type { ViewSettings } from '../../view';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import type { LocalAnswer } from '../store/localAnswer';
import { LiveFooter } from './liveFooter';
import { LiveGrid } from './liveGrid';

const sent: RequestOptions[] = [];
takeRequests((request) => void sent.push(request));

const total = 10_000;
/** While this is false the server doesn't answer, and the test calls `answer`. */
let answersAtOnce = true;
let owner: Panel;
let grid: LiveGrid;

/**
 * Without an argument this reads the latest request, as answer does too.
 */
const fieldsOf = (request = sent.at(-1)) => request?.params as RequestParams;

/**
 * Rows count from 0 and names from 1, so row 5000 is N-5001.
 */
const nameOf = (row: number) => `N-${row + 1}`;

/** Answers a request. Marketplace records have no id, and every second one equals the one before. */
function answer(request = sent.at(-1)): void {
  const { start, limit, dir } = fieldsOf(request);
  // The last part ends with the list: from 9,980 on, a limit of 45 yields 20 records.
  const count = Math.min(Number(limit), total - Number(start));
  const ALL_RECORDS = Array.from({ length: count }, (_, index) => {
    const row = Number(start) + index;
    // Backwards, row 0 is N-10000. The city follows the position and not the name, and changes
    // after every two rows.
    return {
      NO: nameOf(dir === 'DESC' ? total - 1 - row : row),
      CITY: row % 4 < 2 ? 'Pune' : 'Agra',
    };
  });
  const value = { ALL_RECORDS, TOTAL_COUNT: total };
  const responseText = JSON.stringify({ response: { value } });
  request?.success?.({ status: 200, responseText }, {} as never);
}

const fail = () => sent.at(-1)?.failure?.({ status: 500, responseText: '' }, {} as never);

/** Waits two frames, since the scrolling may already have been reported in the present one. */
const afterFrame = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => afterPicture(resolve));
  });

async function open(settings: Partial<ListGridSettings> = {}): Promise<void> {
  grid = new LiveGrid({
    id: 'L1__GRID',
    cm: ['NO', 'CITY'].map((id) => ({ id, dataIndex: id, header: id, sortable: true })),
    recordType: [{ name: 'NO' }, { name: 'CITY' }],
    autoLoadStore: true,
    ...settings,
  });
  owner = new Panel({ header: false, layout: 'fit', width: 500, height: 380, items: [grid] });
  // DAY shows that the fields of a request have passed through this hook of the owner.
  const mvh = { alterReqParams: (fields: RequestParams) => ({ ...fields, DAY: 'today' }) };
  // The owner needs these before it is rendered, since rendering already sends the first request.
  Object.assign(owner, { mvConf: new Emitter(), mvh });
  owner.render(document.body);
  answer();
  await afterFrame();
}

async function scrollTo(row: number): Promise<void> {
  // A usual line is 21 pixels high. Where lines are higher, this doesn't lead to the row that is
  // named.
  grid.view.element.scrollTop = row * 21;
  const count = sent.length;
  await afterFrame();
  // Answering happens only if this scrolling has sent something. Otherwise an old request would be
  // answered twice.
  if (answersAtOnce && sent.length > count) answer();
}

const lines = () => [...owner.body.querySelectorAll<HTMLTableRowElement>('tr[data-row-index]')];
const textAt = (row: number) => grid.view.getCell(row, 0)?.textContent;
const isCovered = () => owner.body.querySelector('.vq-mask') !== null;
const footer = () => owner.body.querySelector('.vq-toolbar')?.textContent;

/** Returns the texts of the lines below the headers, from top to bottom. */
function textsInSight(): string[] {
  const box = grid.view.element.getBoundingClientRect();
  // The headers stay above the rows and cover the top of the scrolling box, so their height is
  // taken off.
  const top = box.top + grid.view.header.element.offsetHeight;
  return lines()
    .filter((line) => {
      const area = line.getBoundingClientRect();
      // The pixel on either side leaves out lines that merely touch the edge.
      return area.bottom > top + 1 && area.top < box.top + grid.view.element.clientHeight - 1;
    })
    .map((line) => line.cells[grid.getColumnModel().getIndexById('NO')]?.textContent ?? '');
}

beforeEach(() => {
  sent.length = 0;
  answersAtOnce = true;
  // These texts make the footer read like "Showing 101 - 115 of 10000".
  VRB.addBundle(VRB.getFWBundleKey(), { DISPLAYING: 'Showing', OF: 'of' });
});

afterEach(() => owner.destroy());

test('the rows in sight and a few more stand in the page, wherever the user is', async () => {
  await open();
  expect(fieldsOf()).toMatchObject({ start: 0, DAY: 'today', WIDGET_ID: 'L1' });
  expect(Number(fieldsOf().limit)).toBeGreaterThanOrEqual(45);
  const count = lines().length;
  expect(count).toBeLessThan(40);
  // The path mixes small steps, steps back, far jumps, and both ends of the list.
  for (const row of [3, 9, 25, 40, 60, 58, 30, 5000, 4990, 9999, 0]) {
    await scrollTo(row);
    // The last rows can't reach the top. With 16 rows shown, scrolling to 9999 leaves row 9984 as
    // the first.
    const first = Math.min(row, total - grid.view.shownCount);
    expect(textsInSight()).toContain(nameOf(first));
    expect(textsInSight().length).toBeGreaterThanOrEqual(grid.view.shownCount);
    // Each line must show the record that belongs to its index, also after a line has been used
    // for another row.
    expect(lines().map((line) => line.cells[0]?.textContent)).toEqual(
      lines().map(({ dataset }) => nameOf(Number(dataset.rowIndex))),
    );
    // The number of lines stays the same everywhere, so the page doesn't grow with scrolling.
    expect(lines()).toHaveLength(count);
  }
});

test('a jump to the end shows no wrong row until the last ones have come', async () => {
  await open();
  answersAtOnce = false;
  await scrollTo(total);
  expect(Number(fieldsOf().start)).toBeGreaterThan(9900);
  // Until the answer comes, the list is covered and shows no line at all rather than rows from the
  // wrong place.
  expect([textsInSight(), isCovered()]).toEqual([[], true]);
  answer();
  expect([textAt(9999), isCovered()]).toEqual(['N-10000', false]);
  expect(footer()).toMatch(/ - 10000 of 10000$/);
});

test('rows that fail to come give way to those from before', async () => {
  await open();
  await scrollTo(total);
  answersAtOnce = false;
  await scrollTo(5000);
  expect(isCovered()).toBe(true);
  fail();
  await afterFrame();
  // The failed jump takes the user back to the end of the list, whose rows are still held.
  expect([textsInSight().at(-1), isCovered()]).toEqual(['N-10000', false]);
  await scrollTo(5000);
  answer();
  expect(textsInSight()).toContain('N-5001');
  // These rows are near the edge of the buffer. Scrolling back to them is no reason for another request.
  await scrollTo(4990);
  fail();
  await scrollTo(9000);
  // Counted after the request for row 9000. Its failure leads back to row 4990, and that must not
  // ask again.
  const count = sent.length;
  fail();
  await afterFrame();
  expect([sent.length, textsInSight()[0], isCovered()]).toEqual([count, 'N-4991', false]);
});

test('after a filter that has failed, scrolling begins the list anew', async () => {
  await open();
  grid.store.baseParams.FILTER1_VALUE_TXT = 'Pune';
  grid.store.load();
  // The failed load leaves a filter set that the rows on the page don't follow yet.
  fail();
  // A list can't be used while it is covered.
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  await scrollTo(5000);
  await afterFrame();
  // Scrolling to row 5000 can't just fetch that part, as the rows held belong to the list without
  // the filter. It loads from the start instead.
  expect(fieldsOf()).toMatchObject({ start: 0, FILTER1_VALUE_TXT: 'Pune' });
  expect([textAt(0), isCovered()]).toEqual([nameOf(0), false]);
  await scrollTo(5000);
  expect(textAt(5000)).toBe(nameOf(5000));
});

test('the user who scrolls on while rows are on their way gets the last ones wanted', async () => {
  await open();
  answersAtOnce = false;
  await scrollTo(3000);
  await scrollTo(7000);
  // The first load and the one for row 3000 make two. The wish for row 7000 waits until the second
  // is settled.
  expect(sent).toHaveLength(2);
  answer();
  // The answer for row 3000 is no longer wanted in sight, so the third request goes out at once
  // and the cover stays.
  expect([sent.length, isCovered()]).toEqual([3, true]);
  answer();
  expect([textsInSight().includes('N-7001'), isCovered()]).toEqual([true, false]);
});

test('a sort begins with the first row, and an older part of the list comes too late', async () => {
  await open();
  answersAtOnce = false;
  await scrollTo(5000);
  // This request for the part around row 5000 is still open when the sort starts, and must be
  // aborted so that it can't fill the sorted list with rows of the old order.
  const late = sent.at(-1);
  grid.store.singleSort('NO', 'DESC');
  expect(fieldsOf()).toMatchObject({ start: 0, sort: 'NO', dir: 'DESC' });
  expect(late?.signal?.aborted).toBe(true);
  answer();
  await afterFrame();
  expect([textsInSight()[0], grid.view.getScrollState().top]).toEqual(['N-10000', 0]);
  // Parts fetched later must carry the same order, or the list would mix two.
  await scrollTo(4000);
  expect(fieldsOf()).toMatchObject({ sort: 'NO', dir: 'DESC' });
});

test('only loads of the whole list run the steps of business code', async () => {
  const heard: string[] = [];
  const steps = ['beforeDataLoad', 'afterDataLoad', 'beforeload', 'aftertemplateload'];
  for (const name of steps) VWEH.registerHandler('L1', name, () => heard.push(name));
  await open();
  expect(heard).toEqual(['beforeDataLoad', 'beforeload', 'afterDataLoad', 'aftertemplateload']);
  await scrollTo(5000);
  // Fetching a part while scrolling adds no step to the four of the first load.
  expect(heard).toHaveLength(4);
  // A new height draws the list again, which runs the last step once more but loads nothing
  // through the others.
  owner.setHeight(250);
  await vi.waitFor(() => expect(heard.slice(4)).toEqual(['aftertemplateload']));
  for (const name of steps) VWEH.unregisterHandler('L1', name);
});

test('records of business code stay below those of the server, until it sends them itself', async () => {
  const ALL_RECORDS = [{ NO: 'N-2' }, { NO: 'N-5001' }, { NO: 'X-9' }];
  const value = { ALL_RECORDS, TOTAL_COUNT: 3 };
  let late: (answer: LocalAnswer) => void = () => {};
  VWEH.registerHandler('L1', 'beforeDataLoad', (_id, _store, _state, callback: typeof late) => {
    // The callback is kept, so that the test can hand in more records long after the load.
    late = callback;
    callback({ response: { dataMerge: true, uniqueColumn: 'NO', value } });
  });
  await open();
  VWEH.unregisterHandler('L1', 'beforeDataLoad');
  // N-2 is among the rows that the server has already sent, so only N-5001 and X-9 are added to
  // the 10,000.
  expect(grid.store.totalLength).toBe(total + 2);
  await scrollTo(total);
  expect(textsInSight().slice(-3)).toEqual(['N-10000', 'N-5001', 'X-9']);
  // These records have nothing that tells them apart.
  late({
    response: { dataMerge: true, value: { ALL_RECORDS: [{ CITY: 'Goa' }, { CITY: 'Goa' }] } },
  });
  await scrollTo(5000);
  // The two records of Goa make 10,004. Then the server sends N-5001 itself, its local twin goes,
  // and 10,003 remain.
  expect(grid.store.totalLength).toBe(total + 3);
  await scrollTo(total + 3);
  // The last two texts are empty because the records of Goa have no NO.
  expect(textsInSight().slice(-4)).toEqual(['N-10000', 'X-9', '', '']);
  expect(footer()).toMatch(/ - 10003 of 10003$/);
  // The handler is gone by now, so a fresh load brings nothing but the records of the server.
  grid.reload();
  answer();
  expect(grid.store.totalLength).toBe(total);
});

test('selected rows stay selected while others come and go, and equal ones are told apart', async () => {
  const selectionModel = new CheckSelection();
  const data = { id: 'NO', dataIndex: 'NO' };
  await open({ selectionModel, cm: [selectionModel.column, data] });
  const press = (row: number) =>
    grid.view.getCell(row, 1)?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  press(1);
  press(3);
  await scrollTo(5000);
  press(5002);
  const chosen = () => grid.getSelectedData().map((record) => (record as { NO: string }).NO);
  const marked = () => lines().filter((line) => line.ariaSelected === 'true').length;
  // Three rows are selected, but only N-5003 has a line at present. The other two aren't drawn
  // here.
  expect([chosen(), marked()]).toEqual([['N-2', 'N-4', 'N-5003'], 1]);
  grid.getColumnModel().moveColumn(0, 1);
  await scrollTo(0);
  // Back at the top, the new lines of N-2 and N-4 must be marked again, also with the columns in
  // another order.
  expect([chosen().length, marked()]).toEqual([3, 2]);
  const heard = vi.fn();
  selectionModel.on('selectionchange', heard);
  selectionModel.refresh();
  // This refresh empties the selection without raising selectionchange.
  expect([chosen(), marked(), heard.mock.calls]).toEqual([[], 0, []]);
  press(1);
  grid.reload();
  answer();
  expect(chosen()).toEqual([]);
});

test('a range keeps its first row, which has gone, and tells of rows that were never there', async () => {
  const selectionModel = new CheckSelection({ selectAllWarningText: 'Not all' });
  await open({ selectionModel });
  const press = (row: number, shiftKey = false) =>
    grid.view
      .getCell(row, 0)
      ?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, shiftKey }));
  press(1);
  await scrollTo(200);
  press(201, true);
  const { first } = grid.store;
  const names = grid.getSelectedData().map((record) => (record as { NO: string }).NO);
  // The range goes from N-2 to N-202, but the rows between it and the first one held are missing.
  // The selection therefore jumps from N-2 to the row at first.
  expect([names[0], names[1], names.at(-1)]).toEqual(['N-2', nameOf(first), 'N-202']);
  const warning = page.getByRole('dialog');
  await expect.element(warning).toHaveTextContent('Not all');
  // Closing the warning keeps it from covering the page in later tests.
  await warning.getByRole('button').click();
});

test('the arrow down walks on past the end of the rows held', async () => {
  await open();
  grid.view.focusRow(20);
  // Each request may be answered once only, and a single key press may send none or several.
  const asked = new Set<RequestOptions>(sent);
  for (let row = 21; row <= 70; row++) {
    await userEvent.keyboard('{ArrowDown}');
    for (const request of sent) if (!asked.has(request)) answer(request);
    for (const request of sent) asked.add(request);
  }
  await vi.waitFor(() => expect(textsInSight()).toContain('N-71'));
  expect((document.activeElement as HTMLElement).dataset.rowIndex).toBe('70');
});

test('after scrolling, the keys work on no other row than the one that the user has chosen', async () => {
  await open();
  const chosen = () => grid.getSelectedData().map((record) => (record as { NO: string }).NO);
  const focused = () => (document.activeElement as HTMLElement).dataset.rowIndex;
  await scrollTo(20);
  await userEvent.keyboard('{ArrowDown}');
  // Nothing has been chosen yet, so the arrow starts at the first row in sight and selects
  // nothing.
  expect([chosen(), focused()]).toEqual([[], '20']);
  grid.view.focusRow(14);
  await scrollTo(12);
  expect(focused()).toBe('14');
  await userEvent.keyboard(' ');
  await scrollTo(30);
  await userEvent.keyboard('{ArrowDown}');
  // The arrow goes on from row 14, where the user was, and not from row 30 at the top. It selects
  // row 15, which is N-16.
  expect([chosen(), focused()]).toEqual([['N-16'], '15']);
  await scrollTo(30);
  await userEvent.keyboard(' ');
  // Row 15 is out of sight again. The space bar must not pick one of the rows that are in sight
  // instead.
  expect(chosen()).toEqual(['N-16']);
});

test('a column that shows again has the values of the rows that are there now', async () => {
  await open();
  const model = grid.getColumnModel();
  model.setHidden(0, true);
  // The rows change while the column is hidden, so its cells have to be filled when it comes back.
  await scrollTo(30);
  model.setHidden(0, false);
  expect(textAt(30)).toBe('N-31');
});

test('what the user edits in a long list stays, however far the list has been scrolled', async () => {
  await open();
  // The editor is added after the list is drawn. It is needed only once the cell is opened.
  Object.assign(grid.cm.columnAt(1) as object, { editor: {} });
  await page.elementLocator(grid.view.getCell(2, 1) as HTMLElement).dblClick();
  await userEvent.keyboard('Goa');
  const edited = [{ NO: 'N-3', CITY: 'Goa' }];
  for (const row of [12, 30, 5000]) {
    await scrollTo(row);
    // Scrolling ends the editing and keeps the value, even when row 2 is no longer held. The first
    // row in sight shows that the list wasn't pulled back to the editor.
    expect([grid.getModifiedData(), textsInSight()[0]]).toEqual([edited, nameOf(row)]);
  }
  expect(grid.element.querySelector('input')).toBeNull();
  await scrollTo(0);
  // The server sends Agra for this row again, and the user's value has to win over it.
  expect(grid.view.getCell(2, 1)?.textContent).toBe('Goa');
  grid.loadStore();
  answer();
  expect(grid.getModifiedData()).toEqual([]);
});

test('what stands in the fields of a row stays there, however far the list has been scrolled', async () => {
  await open();
  Object.assign(grid.cm.columnAt(1) as object, { renderer: () => document.createElement('input') });
  // The lines were drawn without the fields, so they must be drawn anew.
  grid.view.refresh();
  const fieldIn = (row: number) => grid.view.getCell(row, 1)?.querySelector('input');
  const typed = fieldIn(2) as HTMLInputElement;
  await userEvent.type(typed, 'Goa');
  for (const row of [4, 12, 30, 5000]) {
    await scrollTo(row);
    const texts = [...document.querySelectorAll('input')].map(({ value }) => value);
    // The field that was typed into stays in the document while its row is out of sight. No other
    // row may show its text, which would happen if its line were used again as it is.
    expect([typed.isConnected, texts.filter(Boolean)]).toEqual([true, ['Goa']]);
  }
  await scrollTo(0);
  expect(fieldIn(2)).toBe(typed);
  grid.loadStore();
  answer();
  expect(fieldIn(2)?.value).toBe('');
  expect(typed.isConnected).toBe(false);
});

test('all loaded rows are added to those that were selected further up', async () => {
  await open();
  const selection = grid.getSelectionModel();
  for (const row of [0, 1, 2]) selection.selectRow(row, true);
  await scrollTo(5000);
  selection.selectAll();
  const names = selection.getSelections().map((row) => row.get('NO'));
  expect(names.slice(0, 3)).toEqual(['N-1', 'N-2', 'N-3']);
  // Selecting all means all rows held now. The three from the top are held no more, so they count
  // extra.
  expect(names).toHaveLength(3 + grid.store.rows.length);
});

test('rows that need more height than usual stand where the user scrolls to', async () => {
  const renderer = (value: unknown) => {
    const box = document.createElement('div');
    box.style.height = '40px';
    box.append(String(value));
    return box;
  };
  await open({ cm: [{ id: 'NO', dataIndex: 'NO', renderer }] });
  for (const row of [100, 5000]) {
    grid.view.ensureVisible(row);
    answer();
    await afterFrame();
    // The second call is made once the rows are drawn and their real height of over 40 pixels
    // counts, not the usual 21.
    grid.view.ensureVisible(row);
    await afterFrame();
    expect(textsInSight()).toContain(nameOf(row));
  }
  expect(lines().length).toBeLessThan(25);
  grid.view.element.scrollTop = grid.view.element.scrollHeight;
  await afterFrame();
  answer();
  expect(textsInSight().at(-1)).toBe('N-10000');
});

test('a list may count the row that shows in part, and at its end the first row is clipped', async () => {
  await open({ viewSettings: { syncRowHeight: true } });
  const { view } = grid;
  // Room for 300 pixels of rows holds 14 whole lines and 6 pixels of another. That one is clipped
  // by 15.
  const spare = (view.element.clientHeight - view.header.element.offsetHeight) % 21;
  expect([view.clippedRow, view.clippedHeight]).toEqual([spare > 0, spare && 21 - spare]);
  expect(view.shownCount).toBe(view.visibleRows);
  await scrollTo(total);
  // At the end the clipped row is the one at the top, and it still counts among those shown.
  expect(view.rowIndex).toBe(total - view.shownCount);
  expect(textsInSight()).toHaveLength(view.shownCount);
  expect(textsInSight().at(-1)).toBe('N-10000');
});

test('the keys begin with the first row, unless the user is somewhere else', async () => {
  await open();
  await expect.poll(() => document.activeElement?.textContent).toBe('N-1Pune');
  // The cleanup destroys only the latest owner, so the first list has to go here.
  owner.destroy();
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  await open();
  // The list could take the focus when its cover goes, so the check has to wait for that.
  await vi.waitFor(() => expect(owner.body.querySelector('.vq-mask')).toBeNull());
  expect(document.activeElement).toBe(field);
  field.remove();
});

test('a list that code has emptied says so', async () => {
  await open({ emptyText: 'Nothing left' });
  expect(owner.body.textContent).not.toContain('Nothing left');
  grid.store.removeAll();
  expect(owner.body.textContent).toContain('Nothing left');
});

test('code sends the list to a row, or back to the first one with fresh records', async () => {
  await open();
  // A move to a row returns false, while a load of the whole list from the start returns true.
  expect(grid.view.reset({ rowIndex: 5000 })).toBe(false);
  answer();
  expect([textsInSight()[0], grid.view.rowIndex]).toEqual(['N-5001', 5000]);
  expect(grid.view.reset(true, { KIND: 'A' })).toBe(true);
  expect(fieldsOf()).toMatchObject({ start: 0, KIND: 'A' });
  answer();
  expect(textsInSight()[0]).toBe('N-1');
});

test('a lookup shows what was chosen before as selected, wherever it stands in the list', async () => {
  const showselectedRowsinLookUp = { COLUMN_ID: 'NO', VALUES: ['N-2', 'N-5003'] };
  const panel = new ListViewPanel({
    widgetId: 'L1',
    viewConf: {
      VIEW_MD: {
        VIEW_ID: 'V1',
        FLD_VIEW_TYPE: 'LIST',
        FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
        FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO' }],
      },
    },
    mvConf: Object.assign(new Emitter(), { itemId: 'L1', showselectedRowsinLookUp }),
    mvh: { alterReqParams: (fields: RequestParams) => fields },
    width: 500,
    height: 380,
  } as unknown as ViewSettings);
  // The shared helpers and the cleanup work on this panel from here on.
  owner = panel;
  grid = panel.grid as LiveGrid;
  panel.render(document.body);
  answer();
  await afterFrame();
  // N-5003 hasn't been loaded yet. It gets selected when its part of the list arrives.
  expect(grid.getSelectedData()).toHaveLength(1);
  await scrollTo(5000);
  expect(grid.getSelectedData()).toHaveLength(2);
  expect(grid.view.getRow(5002)?.ariaSelected).toBe('true');
  grid.getSelectionModel().clearSelections();
  await scrollTo(0);
  // Clearing the selection also empties VALUES. Otherwise N-2 would be selected again as soon as
  // its row came back.
  expect([grid.getSelectedData(), showselectedRowsinLookUp.VALUES]).toEqual([[], []]);
});

test('a bar of a script follows the view of a list until it is given to another one', async () => {
  await open();
  const bar = new LiveFooter({ view: grid.view, displayInfo: true, renderTo: document.body });
  // The bar stands outside the owner, so destroying the owner wouldn't remove it.
  onTestFinished(() => bar.destroy());
  const text = () => bar.element.textContent;
  await scrollTo(100);
  expect(text()).toMatch(/^Showing 101 - /);
  bar.unbind(grid);
  await scrollTo(200);
  // No longer bound, the bar keeps its last text while the list moves on to row 200.
  expect(text()).toMatch(/^Showing 101 - /);
  bar.bind(grid.view);
  await scrollTo(300);
  expect(text()).toMatch(/^Showing 301 - /);
});
