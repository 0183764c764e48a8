/*
 * Draws lists with `ListTemplateView` in a real browser and checks their rows, events and menus.
 * Each test opens its list through `openList`, which builds the owner, prepares the view and
 * returns a function that draws the given records. Handlers are registered for the widget `W4` in
 * a registry that the tests share, so they are removed before each test. What a handler was told
 * is compared with the records, whose position is also their row index.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { replace } from '#test/replace';
import { compile, templates } from '#workspace/templates/engine';
import { usePrecompiledTemplates, viewSettings } from '../viewFixture';
import type { ListOwner, ListView } from './listOwner';
import { ListTemplateView } from './listTemplateView';

/**
 * The second argument of `map` is the position, so B has `REC_CURR` 1 and `getRow('1')` finds it.
 */
const records = ['A', 'B', 'C'].map((NAME, REC_CURR) => ({ NAME, PAID: 'N', REC_CURR }));
/**
 * Hands out the record itself and no copy, which lets a test notice where a copy is made later.
 */
const dataStore = { getRow: (rowIndex: string) => records[Number(rowIndex)] };
/**
 * Each row has one cell. The total of 7 differs from the three records, so a template that shows
 * it cannot have counted the rows.
 */
const rowsOf = (given: typeof records) => ({
  rows: given.map(({ NAME, REC_CURR }) => ({
    rowData: [{ colKey: 'NAME', rowValue: NAME, rowIndex: REC_CURR }],
  })),
  additionalData: { TOTAL_NUM_RECORDS: 7 },
});

const entries = ['SEND', 'DROP'].map((id) => ({ menu_id: id, display_key_nm: id }));

/**
 * The element holds the column header first and the empty body last, which is how
 * `lastElementChild` finds the body. Members in `more` come last and replace the defaults. What
 * the view hands to `own` runs when the test finishes.
 */
function openList(rowTempUrl: string, more: Partial<ListOwner> = {}, listViewMD = {}) {
  const { md, viewConf, elem } = viewSettings({ FLD_VIEW_TYPE: 'CLASSIC_GRID' }, 'W4');
  md.md.CONTEXT_MENU_LIST = [{ child_nodes: entries }];
  elem.innerHTML = '<b data-item-id="gridColumnHeader">NAME</b><div></div>';
  const portlet = { widgetInitialized: true };
  const ptScope: ListView = { md, viewConf, portlet, elem, listViewMD, own: onTestFinished };
  const owner: ListOwner = {
    rowTempUrl,
    ptScope,
    listHeaderCont: elem,
    listBodyCont: elem.lastElementChild as HTMLElement,
    records,
    eventHandler: dataStore,
    ...more,
  };
  const view = new ListTemplateView(owner);
  // Must come before the first drawing, because it creates the context from which the row actions
  // are taken.
  view.instantiateBindingHandlers();
  const draw = (given = records) => view.renderListBody({ listBodyData: rowsOf(given), dataStore });
  return { owner, view, body: owner.listBodyCont, draw };
}

const rowTexts = (body: Element) => [...body.children].map(({ textContent }) => textContent);

beforeEach(() => {
  usePrecompiledTemplates();
  // A leftover `BEFORE_TEMPLATE_LOAD` handler would also change how later tests draw, since the
  // view asks such a handler about each record.
  for (const event of Object.values(VWEC)) VWEH.unregisterHandler('W4', event);
});

it('draws each record in a row of its own and tells of the last', () => {
  templates.row = compile('{{record.0.VALUE}} of {{totalRecords}}');
  const [after, rendered] = [vi.fn(), vi.fn()];
  VWEH.registerHandler('W4', VWEC.AFTER_TEMPLATE_LOAD, after);
  VWEH.registerHandler('W4', VWEC.WIDGET_RENDERED, rendered);
  const { body, draw, owner } = openList('templates/row.vqtpl');
  draw();
  expect(rowTexts(body)).toEqual(['A of 7', 'B of 7', 'C of 7']);
  expect(body.querySelector('.ws-list-row[data-row-index="2"]')).toBe(body.lastElementChild);
  expect(
    after.mock.calls.map(([{ isLastRecord, recordIndex }]) => [isLastRecord, recordIndex]),
  ).toEqual([
    [false, 0],
    [false, 1],
    [true, 2],
  ]);
  expect(rendered.mock.calls).toEqual([[{ elem: owner.ptScope?.elem }]]);
  expect(document.querySelector('[data-item-id="gridColumnHeader"]')?.className).toBe('hidden');
  // An empty drawing adds no calls, so the six come from two drawings of three rows. The widget is
  // still announced as rendered only once.
  draw([]);
  draw();
  expect(after).toHaveBeenCalledTimes(6);
  expect(rendered).toHaveBeenCalledTimes(1);
});

it('a row that takes a tap is a button with the name of its texts', () => {
  templates.row = compile('<article><h2>{{record.0.VALUE}}</h2></article>');
  // Registered before the drawing, because a row gets its role while it is being added.
  VWEH.registerHandler('W4', VWEC.ROW_CLICK, () => {});
  const { body, draw } = openList('templates/row.vqtpl');
  draw();
  expect(body.firstElementChild).toHaveRole('button');
  expect(body.firstElementChild).toHaveAccessibleName('A');
});

it('the radio buttons in the rows of one list clear each other, and none in another list', () => {
  const radio = '<input type="radio" name="chosen">';
  const [first, second] = [openList(radio), openList(radio)];
  // Both bodies must be in one document, where radio buttons with the same name would otherwise
  // form a single group.
  document.body.append(first.body, second.body);
  const radios = [first, second].flatMap(({ draw, body }) => {
    draw();
    return [...body.querySelectorAll('input')];
  });
  // Indexes 0 to 2 belong to the first list and 3 to 5 to the second. Checking 1 clears 0, and
  // checking 5 leaves 1 as it is.
  for (const index of [0, 1, 5]) (radios[index] as HTMLInputElement).checked = true;
  expect(radios.map(({ checked }) => checked)).toEqual([false, true, false, false, false, true]);
});

it('decodes the markup of a row once', () => {
  const { body, draw, owner } = openList('<i>&amp;amp; {{record.0.VALUE}}</i>');
  draw();
  draw();
  // One decoding turns `&amp;amp;` into `&amp;`, which the browser shows as `&`. A second one
  // would leave a bare `&` in the template. The second drawing adds its rows after the first
  // three.
  expect(owner.rowTempUrl).toBe('<i>&amp; {{record.0.VALUE}}</i>');
  expect(rowTexts(body)).toEqual(['& A', '& B', '& C', '& A', '& B', '& C']);
});

it('draws only the records that a handler goes on with, in place of them or as they are', () => {
  VWEH.registerHandler('W4', VWEC.BEFORE_TEMPLATE_LOAD, ({ record }, goOn) => {
    const [cell] = record;
    // A goes on with a changed cell and C without an argument, which keeps its record. B never
    // goes on and so gets no row.
    if (cell.VALUE === 'A') goOn([{ ...cell, VALUE: 'A!' }]);
    if (cell.VALUE === 'C') goOn();
  });
  const rendered = vi.fn();
  VWEH.registerHandler('W4', VWEC.WIDGET_RENDERED, rendered);
  const { body, draw } = openList('<i>{{record.0.VALUE}}</i>');
  draw();
  expect(rowTexts(body)).toEqual(['A!', 'C']);
  expect(rendered).toHaveBeenCalledOnce();
});

it.each([
  ['every record', 'ABC', 0],
  ['all but the last', 'AB', 2000],
  ['none', '', 30_000],
])('counts as drawn with the last row if a handler goes on later with %s', (_, kept, pause) => {
  // The waits of up to 30 seconds pass on a fake clock, and the real one returns when the test
  // finishes.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { body, draw } = openList('<i>{{record.0.VALUE}}</i>');
  const rendered = vi.fn(() => expect(rowTexts(body)).toEqual([...kept]));
  VWEH.registerHandler('W4', VWEC.WIDGET_RENDERED, rendered);
  VWEH.registerHandler('W4', VWEC.BEFORE_TEMPLATE_LOAD, ({ record }, goOn) => {
    // The rows arrive at 900. With C among them, the list is complete at once. With A and B only,
    // it waits another 2000 after B and is complete at 2900. With none, the wait of 30,000 has run
    // since the records were gone through.
    if (kept.includes(record[0].VALUE)) setTimeout(goOn, 900);
  });
  draw();
  vi.advanceTimersByTime(899);
  expect(rendered).not.toHaveBeenCalled();
  vi.advanceTimersByTime(pause + 1);
  expect(rendered).toHaveBeenCalledOnce();
  // An expectation that fails inside the mock throws in a timer. This check brings such a failure
  // back into the test.
  expect(rendered).toHaveReturned();
});

it('puts more rows before the control that loads them, without searching the rows for it', () => {
  const check = vi.fn();
  // The view creates an instance for each row. They share one mock, so it collects the calls of
  // all three.
  const Registry = class {
    checkLoadMore = check;
  };
  replace(vq.lib, 'listEventHandlerRegistry', Registry);
  const { body, draw, owner } = openList('<i>{{record.0.VALUE}}</i>');
  $(body).append('<tr class="load-more"><td>More</td></tr>');
  // Watches only calls on the body itself, from after the control was added.
  const search = vi.spyOn(body, 'querySelector');
  draw();
  expect(rowTexts(body)).toEqual(['A', 'B', 'C', 'More']);
  expect(search).not.toHaveBeenCalled();
  expect(check.mock.calls).toEqual([[owner], [owner], [owner]]);
});

it('tells one tap from two, for the innermost element that was marked', async () => {
  const told: unknown[][] = [];
  for (const event of [VWEC.CELL_CLICK, VWEC.ROW_CLICK, VWEC.CELL_DBLCLICK, VWEC.ROW_DBLCLICK]) {
    VWEH.registerHandler('W4', event, (...given) => told.push([event, ...given]));
  }
  // Only the first element is marked. A tap on the second therefore falls to the row around it,
  // which names no column.
  const { draw, body } = openList(
    '<i data-single-click="true" data-column-id="NAME">{{record.0.VALUE}}</i><u>row {{record.0.VALUE}}</u>',
  );
  draw();
  // The match is exact because the text `row B` contains the letter too.
  await page.getByText('B', { exact: true }).click();
  await vi.waitFor(() => expect(told).toHaveLength(2));
  // `splice` also empties the list, so the next comparison sees the double tap alone and would
  // show a stray single one.
  expect(told.splice(0)).toEqual([
    ['cellclick', 'NAME', 'B', records[1]],
    ['rowclick', '1', records[1]],
  ]);
  await page.getByText('row C').dblClick();
  await vi.waitFor(() => expect(told).toHaveLength(2));
  expect(told).toEqual([
    ['celldblclick', '', body.lastElementChild, records[2]],
    ['rowdblclick', '2', records[2]],
  ]);
});

it('a text in a row has neither controls nor rows of its own', async () => {
  const told: unknown[][] = [];
  for (const event of [VWEC.CELL_CLICK, VWEC.ROW_CLICK, VWEC.CELL_DATA_CHANGE]) {
    VWEH.registerHandler('W4', event, (...given) => told.push([event, ...given]));
  }
  const text = '<b data-single-click="true" data-column-id="PAID">Pay</b><input type="checkbox">';
  // The outer element, which belongs to the template, asks for input events. The text inside
  // passes through `cleanMarkup`, and its own marks must have no effect.
  templates.row = () => `<i data-input-change="true">${cleanMarkup(text)}</i>`;
  const { draw } = openList('templates/row.vqtpl');
  draw(records.slice(0, 1));
  await page.getByText('Pay').click();
  // The tap is one on the row, which has no column.
  await vi.waitFor(() =>
    expect(told.map((event) => event.slice(0, 2))).toEqual([
      ['cellclick', ''],
      ['rowclick', '0'],
    ]),
  );
  await page.getByRole('checkbox').click();
  // The check box counts as one more tap on the row, and no change of data is told.
  await vi.waitFor(() =>
    expect(told.slice(2).map(([event]) => event)).toEqual(['cellclick', 'rowclick']),
  );
});

it('draws columns through templates of their own and hears their inputs', async () => {
  const change = vi.fn();
  VWEH.registerHandler('W4', VWEC.CELL_DATA_CHANGE, change);
  const { view, body, owner } = openList('');
  // The cells are written by hand, since only the columns are drawn here. Their address joins the
  // column and the row index, as in `PAID|1`.
  body.innerHTML = records
    .map(({ REC_CURR }) => `<p data-item-data="PAID|${REC_CURR}">old</p>`)
    .join('');
  const TEMPLATE_CONFIG =
    '&lt;label&gt;{{record.NAME}} {{tplOldData}}{{tplData}}&lt;input type="checkbox"&gt;&lt;&bsol;label&gt;';
  const columns = [{ COL_ID: 'PAID', TEMPLATE_CONFIG }];
  view.renderColTemplate(body, columns, records);
  expect(rowTexts(body)).toEqual(['A N', 'B N', 'C N']);
  await page.getByLabelText('B N').click();
  // Markup does not show whether a box is checked, so the value carries `data-checked` in its
  // place.
  const value = '<label>B N<input type="checkbox" data-checked="checked"></label>';
  expect(change.mock.calls).toEqual([['PAID', value, records[1]]]);

  const [paid] = records.map((record) => ({ ...record, PAID: 'Y' }));
  // Only row A is passed, so the other cells keep their content. Its old value N and its new value
  // Y give `NY`.
  view.renderColTemplate(body, columns, [paid as (typeof records)[0]], undefined, records);
  expect(rowTexts(body)).toEqual(['A NY', 'B N', 'C N']);
  expect(Object.keys(owner.ptScope?.compiledColTemplates ?? {})).toEqual(['PAID']);
});

const onRows = { FLD_CONTEXT_ACTION_IND: 'Y' };

it('a pressed row offers what can be done with its record', () => {
  const [context, send] = [vi.fn(), vi.fn()];
  VWEH.registerHandler('W4', VWEC.CONTEXT_CLICK, context);
  VMHR.registerHandler('SEND', send);
  const row = '<p data-context-click="true" data-column-id="NAME">{{record.0.VALUE}}</p>';
  const { body, draw, owner } = openList(row, {}, onRows);
  draw();
  // The second paragraph belongs to record B, so a mix-up with the first or last row would show.
  const [pressed] = [...body.querySelectorAll('p')].slice(1);
  pressed?.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true }));
  expect(context.mock.calls).toEqual([['NAME', pressed, records[1]]]);
  const offered = [...body.querySelectorAll<HTMLElement>('[data-context-id]')];
  expect(offered.map(({ textContent }) => textContent)).toEqual(['SEND', 'DROP']);
  offered[0]?.click();
  const [{ record }] = send.mock.calls[0] ?? [{}];
  expect(record).toEqual({ data: records[1], widObj: owner.ptScope });
  // The store returned the record itself, so the copy is made on the way to the handler.
  expect(record.data).not.toBe(records[1]);
});

it('in a summary of actions the buttons of a row act at once, and once for a double tap', async () => {
  const [click, drop] = [vi.fn(), vi.fn()];
  VWEH.registerHandler('W4', VWEC.ROW_CLICK, click);
  VMHR.registerHandler('DROP', drop);
  // The spaces around the identifier must not keep it from matching `DROP`.
  const row = '<p data-context-click="true"><b data-context-id=" DROP ">Drop</b></p>';
  const { body, draw, view } = openList(row, { viewID: 'RM_ACTSUM_PENDING_VIEW' }, onRows);
  draw();
  await page.getByText('Drop').last().dblClick();
  expect(drop.mock.calls[0]?.[0].record.data).toEqual(records[2]);
  // With the last entry gone, the button in row B finds no action to run, and the count stays at
  // one.
  view.context?.contextMenu.pop();
  body.querySelectorAll('b')[1]?.click();
  expect(drop).toHaveBeenCalledOnce();
  expect(click).not.toHaveBeenCalled();
});
