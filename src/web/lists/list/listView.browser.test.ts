/*
 * Runs the list view on a real page against arranged answers. A test first sets with answerData
 * what the server will say, then calls show, which draws the view and waits for rows, and from
 * there it drives the list by clicks, keys or calls from code. Results are read from the page,
 * from the records, from the requests sent and from formsLostWith, which tells whose entries would
 * get lost. Where several answers are given, their order has to match the order of the loads.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { page as browserPage, commands, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { formsLostWith, standingForms } from '#forms/submission/standingForms';
import { element } from '#kit/document/element';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import {
  answerData,
  handle,
  offerMenu,
  requestsSent,
  showView,
} from '../../views/shared/viewFixture';
import type { ListView } from './listView';
import './listView';

const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_CHANNEL_ID: 'A',
  ...more,
});

/**
 * SECRET is hidden, so a row shows two cells, while the record still carries the value. Tests use
 * it to tell that a whole record was handed over, and not just what is on show.
 */
const columns = [
  column('NO', { FLD_DD_REQ_IND: 'Y' }),
  column('AMT', { FLD_DATA_TYPE: 'float' }),
  column('SECRET', { FLD_HIDDEN_IND: 'Y' }),
];

const records = [
  { NO: '<i>1</i>', AMT: 0, SECRET: 'x1' },
  { NO: '2', AMT: 1234.5, SECRET: 'x2' },
];

/**
 * Members of viewMd replace the defaults, including the columns. The answer has to be arranged
 * before this call, because the function only returns once the body of the table has a row. An
 * answer without records gets past this wait, too.
 */
async function show(viewMd: ViewMetadata = {}, settings: Partial<WidgetAppConfig> = {}) {
  const view = { FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: columns, ...viewMd } as const;
  const shown = showView(view, settings);
  const cells = () =>
    [...shown.host.querySelectorAll('tbody > tr')].map((row) =>
      [...row.children].map(({ textContent }) => textContent),
    );
  await expect.poll(cells).not.toEqual([]);
  return {
    host: shown.host,
    list: shown.view as unknown as ListView,
    cells,
    find: (selector: string) => shown.host.querySelector(selector) as HTMLElement,
  };
}

it('shows values as texts in the form of their columns, and a new one too', async () => {
  await answerData({ records });
  const { list, cells, find } = await show();
  expect(cells()).toEqual([
    ['<i>1</i>', '0.00'],
    ['2', '1,234.50'],
  ]);
  const drillDown = handle(VWEC.DRILL_DOWN);
  list.setColumnData(list.store?.getAt(1), [
    { columnId: 'AMT', val: 5 },
    { columnId: 'NO', val: '7' },
  ]);
  // The new values go through the same formatting as the first ones: the number 5 shows as 5.00.
  // The click below proves that the link, too, now stands for the changed record.
  expect(cells()[1]).toEqual(['7', '5.00']);
  await userEvent.click(find('tr:last-child a'));
  expect(drillDown).toHaveBeenCalledExactlyOnceWith({
    record: expect.objectContaining({ NO: '7' }),
    columnId: 'NO',
  });
});

it('a record has the value of a box or a radio button only while that is ticked', async () => {
  await answerData({ records: [{ LISTED: 'Y', KIND: 'N' }] });
  const input = (id: string, type: string, value: string) =>
    `<input type="${type}" value="${value}" data-input="true" column_id="${id}" record_curr="0">`;
  const { list, find } = await show({
    FLD_COLUMN_LIST: [column('LISTED'), column('KIND')],
    TEMPLATE_CONFIG: `<tr><td>${input('LISTED', 'checkbox', 'Y')}</td>
      <td>${input('KIND', 'radio', 'N')}${input('KIND', 'radio', 'U')}</td></tr>`,
  });
  const [record] = list.getRecords();
  const kept: unknown[] = [];
  // Servers may have a value for "no".
  handle(VWEC.CELL_DATA_CHANGE, ({ columnId, setData }) => {
    // The value is noted before setData can replace it. The box starts without a tick, so its
    // three clicks give "Y", "" and "Y". The empty value in between becomes "N" in the record, and
    // the next tick has to overwrite that. The last click adds "U" from the radio button.
    kept.push(record?.[columnId]);
    if (record?.[columnId] === '') setData({ columnId, val: 'N' });
  });
  for (const selector of ['[value="Y"]', '[value="Y"]', '[value="Y"]', '[value="U"]']) {
    await userEvent.click(find(selector));
  }
  expect([kept, record]).toMatchObject([['Y', '', 'Y', 'U'], { LISTED: 'Y', KIND: 'U' }]);
  // Code has to move the tick to the other button as well. If "U" kept it, the click below would
  // change nothing in the browser, and the record would stay at "N".
  list.setColumnData(record, { columnId: 'KIND', val: 'N' });
  await userEvent.click(find('[value="U"]'));
  expect(record?.KIND).toBe('U');
});

it('each record has its own choice, and only one of them has what the user chooses among all', async () => {
  await answerData({ records });
  const radio = (id: string, value: string) =>
    `<input type="radio" name="${id}" value="${value}" data-input="true" column_id="${id}" record_curr="{{RECORD_CURR}}">`;
  const { list, host } = await show({
    FLD_COLUMN_LIST: [column('NO')],
    TEMPLATE_CONFIG: `<tr><td>${radio('KIND', 'N')}${radio('KIND', 'U')}${radio('MAIN', 'Y')}</td></tr>`,
  });
  const buttons = [...host.querySelectorAll<HTMLInputElement>('[type="radio"]')];
  // Buttons 0 to 2 belong to the first record and 3 to 5 to the second. Both rows use the name
  // KIND, yet 0 and 4 keep their ticks, as each row offers a choice of its own. MAIN has one
  // button per row, so it is a choice among the records: pressing 5 takes the tick from 2 and
  // empties MAIN in the first record.
  for (const index of [0, 4, 2, 5]) await userEvent.click(buttons[index] as Element);
  expect(buttons.map(({ checked }) => checked)).toEqual([true, false, false, false, true, true]);
  expect(list.getRecords()).toMatchObject([
    { KIND: 'N', MAIN: '' },
    { KIND: 'U', MAIN: 'Y' },
  ]);
});

it('a record has all that its user has chosen in a list of several, and the list shows what code chooses', async () => {
  await answerData({ records: [{ DAYS: '' }] });
  const { list, find } = await show({
    FLD_COLUMN_LIST: [column('DAYS')],
    TEMPLATE_CONFIG: `<tr><td><select multiple data-input="true" column_id="DAYS" record_curr="0">
      <option>Monday</option><option>Tuesday</option><option>Friday</option></select></td></tr>`,
  });
  const [record] = list.getRecords();
  await userEvent.selectOptions(find('select'), ['Monday', 'Friday']);
  expect(record?.DAYS).toEqual(['Monday', 'Friday']);
  const val = ['Tuesday', 'Friday'];
  // The array replaces the whole choice: Monday loses its mark, Friday keeps it and Tuesday gains
  // one.
  list.setColumnData(record, { columnId: 'DAYS', val });
  const chosen = [...find('select').querySelectorAll('option:checked')];
  expect(chosen.map(({ textContent }) => textContent)).toEqual(val);
});

it('the values of a record show to the last although one names a file', async () => {
  await answerData({ records: [{ FILE: '', NO: '' }] });
  const field = (id: string, type: string) =>
    `<input type="${type}" data-input="true" column_id="${id}" record_curr="0">`;
  const { list, find } = await show({
    FLD_COLUMN_LIST: [column('NO')],
    TEMPLATE_CONFIG: `<tr><td>${field('FILE', 'file')}${field('NO', 'text')}</td></tr>`,
  });
  const [record] = list.getRecords();
  // A browser throws when code gives a file input a name as its value. FILE comes first on
  // purpose, because an error there would keep NO from reaching its field.
  list.setColumnData(record, [
    { columnId: 'FILE', val: 'order.pdf' },
    { columnId: 'NO', val: '7' },
  ]);
  expect(record).toMatchObject({ FILE: 'order.pdf', NO: '7' });
  expect((find('td [column_id="NO"]') as HTMLInputElement).value).toBe('7');
});

it('a change of a record that has left the page does not show in the row of another', async () => {
  await answerData({ records });
  const { list, cells } = await show();
  const left = list.store?.getAt(0);
  await answerData({ records: [{ NO: '3', AMT: 30 }] });
  list.reloadData();
  await expect.poll(cells).toEqual([['3', '30.00']]);
  // The old record and the one now on show both had position 0. Going by the position alone would
  // write 99 into the row of record 3. The record itself still takes the value.
  list.setColumnData(left, { columnId: 'AMT', val: 99 });
  expect([cells(), left?.AMT]).toEqual([[['3', '30.00']], 99]);
  // A copy of the record on show does reach the row, so the list can't insist on the identical
  // object.
  list.setColumnData({ ...list.store?.getAt(0) }, { columnId: 'AMT', val: 31 });
  expect(cells()).toEqual([['3', '31.00']]);
});

it('a second click on an entry of a menu counts only after a pause', async () => {
  await answerData({ records });
  offerMenu('RATE');
  const { find } = await show();
  const chosen = handle(VWEC.CONTEXT_CLICK);
  const entry = find('[menu-id="RATE"]');
  // The name joins the entry with the text of the first column, which tells apart the same entry
  // in different rows. The markup in the value stays plain text.
  expect(entry).toHaveAccessibleName('RATE, <i>1</i>');
  entry.click();
  entry.click();
  const click = { record: expect.objectContaining({ SECRET: 'x1' }), MENU_ID: 'RATE' };
  expect(chosen.mock.calls).toEqual([[click]]);
  // Each try of the poll clicks once more, until a click counts. That way the test does not depend
  // on how long the pause is.
  await expect
    .poll(() => {
      entry.click();
      return chosen.mock.calls.length;
    })
    .toBe(2);
});

it('a list that is drawn again gives the focus back to the same record, also when a window closes', async () => {
  await answerData({ records }, { records: records.toReversed() }, { records });
  offerMenu('RATE');
  const { list, find, cells } = await show();
  const showsFirst = (no: string) => expect.poll(() => cells()[0]?.[0]).toBe(no);
  // This is the entry of record 2, which stands in the second row. After the reload it is in the
  // first, so an accessible name with 2 shows that the focus followed the record and not the
  // position.
  find('[record_curr="1"][menu-id]').focus();
  list.reloadData();
  await showsFirst('2');
  expect(document.activeElement).toHaveAccessibleName('RATE, 2');
  const message = document.body.appendChild(element('div', { class: 'modal' }));
  onTestFinished(() => message.remove());
  openWindow(message);
  // The rows are replaced while the window is open, so the element that had the focus before is
  // gone when the window closes. The focus has to find the new entry of the same record, which is
  // back in the second row.
  list.reloadData();
  await showsFirst('<i>1</i>');
  closeWindow(message);
  expect(document.activeElement).toHaveAccessibleName('RATE, 2');
});

it('no key and no press changes a record that is about to give way to others', async () => {
  await answerData({ records }, { records }, { records, status: 500 });
  const TEMPLATE_CONFIG = `<tr><td>
    <input data-input="true" column_id="NO">
    <select data-input="true" column_id="KIND"><option>New</option><option>Used</option></select>
    <input data-input="true" column_id="AGREED" type="checkbox">
  </td></tr>`;
  const { list, find } = await show({ TEMPLATE_CONFIG });
  // dispatchEvent returns false if a listener has prevented the default action. False therefore
  // means that the field refuses the input, and true that it takes it.
  const takes = (selector: string, type: string) =>
    find(selector).dispatchEvent(new Event(type, { bubbles: true, cancelable: true }));
  const taken = () => [
    takes('td input', 'beforeinput'),
    takes('td select', 'mousedown'),
    takes('td select', 'keydown'),
    takes('td [type="checkbox"]', 'click'),
  ];
  // The second of the arranged answers lets the first reload succeed, and the third makes the next
  // one fail. The fields have to open again in both cases, since after a failure the old rows
  // stay.
  for (const _ of ['answered', 'failed']) {
    list.reloadData();
    expect(taken()).toEqual(Array(4).fill(false));
    await expect.poll(taken).toEqual(Array(4).fill(true));
  }
});

it('a lookup hands over the record of a row, by click or by key', async () => {
  await answerData({ records });
  const { find, host } = await show({ FLD_SELECTION_TYPE: 'ROW_SINGLE' }, {
    ISLOOKUP: true,
  } as never);
  const chosen = handle(VWEC.SELECTION_CHANGE);
  // A lookup draws no boxes or radio buttons, although the view asks for the selection of a single
  // row.
  expect(host.querySelector('input')).toBeNull();
  const drillDown = handle(VWEC.DRILL_DOWN);
  // The link would normally start a drill-down. In a lookup a double click on it hands over the
  // record instead, and does so once, not once per click.
  await userEvent.dblClick(find('tr[record_curr="1"] a'));
  find('tr[record_curr="0"]').focus();
  await userEvent.keyboard('{Enter}');
  expect(chosen.mock.calls.map(([{ SECRET }]) => SECRET)).toEqual(['x2', 'x1']);
  expect(drillDown).not.toHaveBeenCalled();
});

it('properties stand below one another, each in the form of its column', async () => {
  await answerData({ records: [{ PARTICULARS: 'AMT', VALUE: '1234.5' }, { PARTICULARS: 'TAX' }] });
  const { cells } = await show({ FLD_VIEW_TYPE: 'PROPERTY', FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  // The value takes the form of the column that PARTICULARS names: AMT is a float, so 1234.5 gets
  // a separator and two decimals. TAX has no value and stays empty. Each row has just two cells,
  // so the selection of several rows adds no box here.
  expect(cells()).toEqual([
    ['AMT', '1,234.50'],
    ['TAX', ''],
  ]);
});

it('where the last page has gone, the one before it shows', async () => {
  await answerData(
    { records, total: 5 },
    { records: [records[1] ?? {}], total: 5 },
    { records: [], total: 4 },
    { records, total: 4 },
  );
  const { list, cells } = await show({ FLD_RECORDS_PER_PAGE: '2' });
  list.handlePaginationClick(3);
  await expect.poll(cells).toHaveLength(1);
  list.reloadData();
  await expect.poll(cells).toHaveLength(2);
  // The start is the page less one, times two rows: page 3 asks from 4. The reload asks from 4
  // again and gets nothing, but a total of 4, which makes two pages. The list then asks for page 2
  // by itself, from 2.
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['0', '4', '4', '2']);
  expect([list.currentPage, list.paginationSelector?.wuxPagination('getPagesCount')]).toEqual([
    2, 2,
  ]);
});

it('after an order or a filter that does not come, the next page follows the rows on show', async () => {
  const page = { records, total: 5 };
  const failed = { ...page, status: 500 };
  await answerData(page, page, failed, failed, page);
  const { list, find } = await show({ FLD_RECORDS_PER_PAGE: '2', FLD_COLUMN_LIST: columns });
  const answered = vi.fn();
  // Failed loads count as answers, too. Waiting only for load would never end after the answers
  // with status 500.
  for (const event of ['load', 'loadfailed']) list.store?.registerListener(event, answered, {});
  // Takes the count before the change and waits for exactly one more answer, so the next step
  // can't overtake a request that is still on its way.
  const ask = async (change: () => void) => {
    const { length } = answered.mock.calls;
    change();
    await expect.poll(() => answered.mock.calls).toHaveLength(length + 1);
  };
  const filterBy = (val: string) => {
    list.addFilter([{ columnId: 'NO', columnType: 'string', val }]);
    list.reloadData();
  };
  await ask(() => filterBy('1'));
  await ask(() => filterBy('2'));
  await ask(() => list.handlesort(undefined, { index: 1 }));
  // The order was refused with the failed load, so the head of the column must not claim it.
  expect(find('[column_id="AMT"]').ariaSort).toBeNull();
  await ask(() => list.handlePaginationClick(2));
  const request = (await requestsSent()).at(-1);
  // The filter "1" was the last one answered with success. The filter "2" and the order both
  // failed, so page 2 has to continue the rows for "1", without an order.
  expect(request).toMatchObject({ FILTER1_VALUE_TXT: '1', COLUMN_COUNT: '1', start: '2' });
  expect(request).not.toHaveProperty('sort');
  // A filter with an empty value counts as none, and so does a call without filters. Afterwards
  // the parameters must not hold a trace of the earlier ones.
  list.addFilter([{ columnId: 'NO', columnType: 'string', val: '' }]);
  list.addFilter();
  expect(Object.keys(list.store?.params ?? {}).join()).not.toMatch(/FILTER/);
});

it('a column that says nothing of its type can be filtered as text', async () => {
  await answerData({ records });
  const FLD_COLUMN_LIST = [column('NO', { FLD_FILTER_ENABLE_IND: 'Y' })];
  const { find } = await show({ FLD_FILTER_IND: 'Y', FLD_COLUMN_LIST });
  await userEvent.type(find('#NO_FILTER'), '7{Enter}');
  // The constraint "contains" is the one for texts, which shows that the missing type was taken as
  // string.
  await expect
    .poll(async () => (await requestsSent()).at(-1))
    .toMatchObject({ FILTER1_FIELD: 'NO', FILTER1_CONSTRAINT: 'contains', FILTER1_VALUE_TXT: '7' });
});

it('filters of business code are numbered without the empty ones', async () => {
  await answerData({ records: [] });
  const { list } = await show();
  list.addFilter([
    { columnId: 'NO', columnType: 'string', val: '7' },
    { columnId: 'CITY', columnType: 'string', val: '' },
    { columnId: 'PAID', columnType: 'boolean', val: 'Y' },
  ]);
  // CITY has no value and uses up no number, so PAID comes second and the count is 2. Only the
  // text gets a constraint; the boolean is sent without one.
  expect(list.store?.params).toMatchObject({
    FILTER1_CONSTRAINT: 'contains',
    FILTER2_FIELD: 'PAID',
    FILTER2_VALUE_TXT: 'Y',
    COLUMN_COUNT: 2,
    IS_FILTER_FORM: true,
  });
  expect(list.store?.params).not.toHaveProperty('FILTER2_CONSTRAINT');
  list.addFilter();
  expect(Object.keys(list.store?.params ?? {}).filter((name) => /FILTER|COUNT/.test(name))).toEqual(
    [],
  );
});

it('business code gets the ticked rows of a list through its widget', async () => {
  await answerData({ records });
  const { find } = await show({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  const chosen = () => widgets.getWidget('W1')?.getSelectedRows();
  expect(chosen()).toEqual([]);
  await userEvent.click(find('tbody tr:last-child [data-chk-single]'));
  expect(chosen()).toEqual([expect.objectContaining({ NO: '2' })]);
});

it('a tick counts for the row on show, also while another page is on its way', async () => {
  const next = [{ NO: '3' }, { NO: '4' }];
  await answerData({ records, total: 4 }, { records: next, total: 4 });
  const { list, cells, find } = await show({
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_RECORDS_PER_PAGE: '2',
  });
  const tick = (position: number) => find(`[data-chk-single][record_curr="${position}"]`).click();
  // The first press ticks record 1. After the next page has been asked for, the old rows are still
  // on show: the second press takes that tick away, and the third ticks record 2. The choice then
  // outlives the change of page, although records 3 and 4 are on show.
  tick(0);
  list.handlePaginationClick(2);
  tick(0);
  tick(1);
  await expect.poll(() => cells()[0]?.[0]).toBe('3');
  expect(list.getExactSelections()).toEqual([expect.objectContaining({ NO: '2' })]);
});

it('a list whose rows are all taken away says that it has none', async () => {
  await answerData({ records });
  const { list, cells } = await show({
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    TEMPLATE_CONFIG: '<tr><td column_id="NO">{{NO}}</td></tr>',
  });
  list.toggleAllCheckBoxState(true);
  list.deleteAppendedRow();
  expect([list.store?.getCount(), list.grid.querySelectorAll('.NO_DATA_MSG').length]).toEqual([
    0, 1,
  ]);
  list.addRow({ NO: '3' });
  // The second cell is the one with the box. The given value only fills the template: the new
  // record in the store has its position, but no NO.
  expect(cells()).toEqual([['3', '']]);
  expect(list.store?.getAt(0)).toEqual(expect.objectContaining({ RECORD_CURR: 0, REC_CURR: 0 }));
  expect(list.store?.getAt(0)).not.toHaveProperty('NO');
});

it.each([
  ['POSITIVE_BUTTONS', 1, ''],
  ['BUTTONS_IN_ROWS', 1, '<button data-action="true">Save</button>'],
  ['NO_BUTTONS', 0, ''],
])('with %s, the user would lose changed cells of %i list', async (side, count, button) => {
  await answerData({ records }, { records });
  const { list, find } = await show({
    TEMPLATE_CONFIG: `<tr><td><input data-input="true" column_id="NO" record_curr="{{RECORD_CURR}}">${button}</td></tr>`,
    FLD_BBAR_BUTTONS: { [side]: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
  });
  // The event alone marks the cell as changed, so nothing has to be typed. Loading again replaces
  // the rows, and then nothing is left to lose.
  find('td input').dispatchEvent(new Event('change', { bubbles: true }));
  expect(formsLostWith()).toHaveLength(count);
  list.reloadData();
  await expect.poll(() => formsLostWith()).toEqual([]);
});

/** Shows rows with a box to tick and a field, and a button below them. */
const tickedRows = {
  FLD_SELECTION_TYPE: 'ROW_MULTIPLE' as const,
  TEMPLATE_CONFIG: `<tr><td><input data-input="true" column_id="NO" record_curr="{{RECORD_CURR}}"></td></tr>`,
  FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
};

it('a changed row is not lost without a question because another one, changed later, is removed', async () => {
  await answerData({ records });
  const { list, find, host } = await show(tickedRows);
  for (const field of host.querySelectorAll('td input[data-input]')) {
    field.dispatchEvent(new Event('change', { bubbles: true }));
  }
  await userEvent.click(find('tbody tr:last-child [data-chk-single]'));
  // Only the last row is ticked. Its own change goes with it, while the change in the first row
  // still counts. Once that row is removed as well, nothing is left to ask about. Unlike
  // deleteAppendedRow in a later test, deleteRow does not leave a removal that waits to be saved.
  list.deleteRow();
  expect(formsLostWith()).toHaveLength(1);
  list.toggleAllCheckBoxState(true);
  list.deleteRow();
  expect(formsLostWith()).toEqual([]);
});

it('a button in a row saves only what stands there, and one beside the list saves all', async () => {
  await answerData({ records });
  const { host } = await show({
    TEMPLATE_CONFIG: `<tr><td record_curr="{{RECORD_CURR}}"><input data-input="true" column_id="NO"
      record_curr="{{RECORD_CURR}}"><button>Save</button></td></tr>`,
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
  });
  const form = document.createElement('div');
  form.dataset.widgetid = 'FORM';
  host.replaceWith(form);
  // Puts the list into the element of another widget, with a button beside it. That button is
  // outside the list, but belongs to the same form.
  form.append(host, document.createElement('button'));
  // Presses a button, then plays a successful answer to the standing forms, and returns how many
  // would still lose something.
  const saveWith = async (button: Element | null | undefined) => {
    await userEvent.click(button as Element);
    for (const { handleAnswer } of standingForms()) handleAnswer?.({ OD_STATUS: 'SUCCESS' });
    return formsLostWith().length;
  };
  const enter = () => {
    for (const field of host.querySelectorAll('td input[data-input]')) {
      field.dispatchEvent(new Event('change', { bubbles: true }));
    }
  };
  const [first, second] = host.querySelectorAll('td button');
  enter();
  // The first button covers only its own row, so the change in the second still counts. The second
  // button then saves the rest.
  expect([await saveWith(first), await saveWith(second)]).toEqual([1, 0]);
  enter();
  // This press gets no answer. The press beside the list comes after it and covers both rows, and
  // the answer has to count for that later press.
  await userEvent.click(first as Element);
  expect(await saveWith(form.lastElementChild)).toBe(0);
  // The field only loses the focus during the press.
  await userEvent.fill(host.querySelector('td input[data-input]') as Element, '7');
  // The 7 stands in the first row, but the button in the second. The answer to this press must not
  // cover a change that the press did not save.
  expect(await saveWith(second)).toBe(1);
});

it.each([
  [true, ['SUCCESS', 'FAILURE']],
  [true, ['FAILURE', 'SUCCESS']],
  [undefined, ['SUCCESS', 'FAILURE']],
])(
  'a row that is refused is not lost without a question because others of the same press are saved (%s, %s)',
  async (isChange, statuses) => {
    await answerData({ records });
    const { find, host } = await show({
      TEMPLATE_CONFIG: `<tr><td><input data-input="true" column_id="NO" record_curr="{{RECORD_CURR}}"></td></tr>`,
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
    });
    host.dataset.widgetid = 'W1';
    const complete = vi.fn();
    handle(VWEC.BBAR_BUTTON_CLICK, () => {
      for (const NO of ['1', '2']) {
        // One press sends two requests, one per record. Without isChange they have to count as a
        // change as well, which the third case checks.
        vq.ajax({ params: { INPUT_ACTION: 'SAVE', NO }, isChange, complete });
      }
    });
    await userEvent.click(find('td input'));
    find('td input').dispatchEvent(new Event('change', { bubbles: true }));
    const save = async (...answers: string[]) => {
      // Without the reset, the calls of the first save would already satisfy the wait for two in
      // the second save.
      complete.mockReset();
      const replies = answers.map((OD_STATUS) => ({ body: JSON.stringify({ OD_STATUS }) }));
      await commands.answerRequests('/records', ...replies);
      find('[data-button-id="SAVE"]').click();
      await expect.poll(() => complete.mock.calls).toHaveLength(2);
      return formsLostWith().length;
    };
    // One refusal among the two answers keeps the changes, whether it comes first or last. Only
    // when both succeed is there nothing left to lose.
    expect([await save(...statuses), await save('SUCCESS', 'SUCCESS')]).toEqual([1, 0]);
  },
);

it('the user would lose the removal of a row until the list loads again', async () => {
  await answerData({ records }, { records });
  const { list, find } = await show({
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
  });
  await userEvent.click(find('tbody tr:last-child [data-chk-single]'));
  // The second press finds nothing ticked.
  for (let press = 0; press < 2; press++) list.deleteAppendedRow();
  // The removal is not on the server yet, so it counts as something to lose. The press without
  // ticks must neither add to it nor cancel it.
  expect(formsLostWith()).toHaveLength(1);
  list.reloadData();
  await expect.poll(() => formsLostWith()).toEqual([]);

  // The server has deleted the record, and so does the code that gets the answer.
  await userEvent.click(find('tbody tr:last-child [data-chk-single]'));
  for (const { handleAnswer } of standingForms()) handleAnswer?.({ OD_STATUS: 'SUCCESS' });
  // Here the success came before the row was taken away, so the removal is already known to the
  // server and leaves nothing to save. The same call without an answer left one form above.
  list.deleteAppendedRow();
  expect([list.store?.getCount(), formsLostWith()]).toEqual([1, []]);
});

const clickOn = (selector: string) => userEvent.click(document.querySelector(selector) as Element);
/**
 * The input of a filter stands in a cell, too, but has no data-input. This selector therefore
 * finds only fields in the rows of records.
 */
const rowInput = 'td input[data-input]';
const fillFilter = () => userEvent.fill(document.querySelector('#NO_FILTER') as Element, '7');

// Each case has a step, what that step changes on show, and what the last request must contain.
// The two filters differ in how they end: by the Enter key, or by a click into a row that takes
// the focus away.
it.each<[name: string, step: () => Promise<unknown>, after: object, sent: object]>([
  ['page', () => clickOn('a.next'), { page: '2' }, { start: '2' }],
  ['order', () => clickOn('.web-table__sort'), { order: 'ascending' }, { sort: 'NO' }],
  [
    'filter',
    () => fillFilter().then(() => userEvent.keyboard('{Enter}')),
    { filter: '7' },
    { FILTER1_VALUE_TXT: '7' },
  ],
  [
    'filter that the user leaves',
    () => fillFilter().then(() => clickOn(rowInput)),
    { filter: '7' },
    { FILTER1_VALUE_TXT: '7' },
  ],
])(
  'another %s comes only if the user agrees to lose what stands in the rows',
  async (_, step, after, sent) => {
    await answerData({ records, total: 5 });
    const { list, find, host } = await show({
      FLD_RECORDS_PER_PAGE: '2',
      FLD_FILTER_IND: 'Y',
      FLD_COLUMN_LIST: [column('NO', { FLD_FILTER_ENABLE_IND: 'Y', FLD_SORTABLE_IND: 'Y' })],
      TEMPLATE_CONFIG: `<tr><td><input data-input="true" column_id="NO" record_curr="{{RECORD_CURR}}"></td></tr>`,
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SAVE', FLD_CHANNEL_ID: 'A' }] },
    });
    const field = () => find(rowInput) as HTMLInputElement;
    const question = browserPage.getByRole('dialog');
    const answer = async (label: string) => {
      await userEvent.click(question.getByRole('button', { name: label }));
      await expect.poll(() => question.query()).toBeNull();
    };
    const shown = () => ({
      page: host.querySelector('[aria-current="page"]')?.textContent,
      order: find('th').ariaSort,
      filter: (find('#NO_FILTER') as HTMLInputElement).value,
    });
    // The state before the step is only worth comparing once the field is drawn.
    await expect.poll(field).not.toBeNull();
    const before = shown();
    await userEvent.type(field(), 'Chair');
    await step();
    await answer('Cancel');
    // After Cancel the entry is still there, and the page, the order and even the text in the
    // filter are back at their former state. The single request is the one that first filled the
    // list.
    expect([field().value, shown(), await requestsSent()]).toEqual([
      'Chair',
      before,
      [expect.anything()],
    ]);
    // The same step has to raise the question again; the earlier refusal must not swallow it.
    // After OK the rows are drawn anew, and since the template gives the field no value, it is
    // empty.
    await step();
    await answer('OK');
    await expect.poll(() => field().value).toBe('');
    expect(shown()).toEqual({ ...before, ...after });
    expect((await requestsSent()).at(-1)).toMatchObject(sent);

    await userEvent.type(field(), 'Chair');
    // Code that turns the page gets no question. If one appeared here, the field would keep its
    // entry and the wait below would fail.
    list.handlePaginationClick(1);
    await expect.poll(() => field().value).toBe('');
  },
);
