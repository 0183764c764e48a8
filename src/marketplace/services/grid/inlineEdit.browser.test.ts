/*
 * Draws small tables from templates in a real browser, puts an inline-edit grid over their cells,
 * acts as the user, and compares the screen's model with what the page shows. The drawing has to
 * come before the grid, which collects its cells from the document once. Keystrokes, pastes and
 * picked days then reach the model through the grid's listeners, so the tests mostly look at the
 * shared `modelData` object and at the error texts beside the cells. Handlers and mocks live
 * outside the page, so a test that adds one also removes it when it ends.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { preferences } from '#metadata/preferences/preferences';
import { engine, loadCompiler } from '#workspace/templates/engine';
import { serviceStore } from '../serviceStore';
import '../templateHelpers/helpers';
import type { ColumnChange } from './inlineEdit';
import './inlineEdit';
import type { GridModel } from './recording';

/**
 * The keys are column ids. The grid copies these texts into the `aria-label` of the inputs, and
 * that is how `field` finds a cell by name.
 */
const headings = {
  isActive: 'Delivered',
  $hours: 'Hours',
  $start_time: 'Start',
  $left_at: 'Left',
  seller_comments: 'Comment',
  sla_required: 'SLA',
  sla_clause: 'Clause',
  sla_instance: 'Instance',
  sla_amount: 'Penalty',
};

/**
 * The comment has quotes and angle brackets, so it only survives if the template escapes it and
 * the grid reads it back unchanged.
 */
const row = {
  isActive: 'true',
  $hours: 8,
  $start_time: '23/02/2026 08:00:00',
  $left_at: '23/02/2026 17:00:00',
  seller_comments: 'Key "B" <lost>',
  sla_required: 'true',
  sla_clause: 'LATE',
  sla_instance: '1',
  sla_amount: '0',
};

/**
 * The key of a row in `rows` becomes its row id, so row 71 is recorded under `modelData[71]`.
 */
const template = `<table>
  <tr>{{#each headings}}<th data-header-col-id="{{@key}}">{{this}}</th>{{/each}}</tr>
  {{#each rows}}{{#with this as |row|}}<tr>{{#each row}}
    <td>{{checkInputType "New" @../key @key this row row ../../isClosed ../../side}}</td>
  {{/each}}</tr>{{/with}}{{/each}}
</table>`;

/**
 * The hidden table holds the pattern for added rows. Its cell belongs to the grid too, but it is
 * never judged, so the third error text stays empty although the cell is required and has no
 * value.
 */
const resources = `<table>
  <tr><th data-header-col-id="seats">Seats</th><th data-header-col-id="plate">Plate</th></tr>
  <tr><td>{{consumableInputType "New" "7" "seats" unit "integer" false}}</td>
  <td>{{consumableInputType "New" "7" "plate" unit "string" false}}</td></tr>
</table>
<table id="add_consumable_row_template" hidden>
  <tr><td>{{consumableInputType "New" "NEW" "seats" "" "integer" false}}</td></tr>
</table>`;

/**
 * Calling this again over the same drawing removes the older grid's listeners and resets the cells
 * to their drawn values before unsaved changes are shown.
 */
const gridOver = (modelData: GridModel) => {
  const containerElement = document.querySelectorAll('[data-monitorChanges]');
  const grid = new vq.util.EnableInlineEdit({ containerElement, modelData, widgetId: 'LOG_DIARY' });
  grid.upDateScreenViewData();
  return grid;
};

function draw(text: string, data: object, modelData: GridModel = {}) {
  document.body.innerHTML = engine.compile(text)(data);
  return { modelData, grid: gridOver(modelData) };
}

const drawLog = (side: string, rows: object, modelData?: GridModel) =>
  draw(template, { headings, rows, side, isClosed: side === 'Seller' }, modelData);

/**
 * Cells of one column share a label, so `index` selects the row in document order.
 */
const field = (name: string, index = 0) => page.getByLabelText(name, { exact: true }).nth(index);
const input = (name: string) => field(name).element() as HTMLInputElement;

beforeEach(async () => {
  await loadCompiler();
  serviceStore.AggCycleActiveStatus = 'OPEN';
  serviceStore.sla_clauses = [
    { id: 'LATE', name: 'Late start' },
    { id: 'SHORT', name: 'Short staffed' },
  ];
});

it("where a comma is the decimal sign, it is the cell's point, and not left out", async () => {
  const format = vi
    .spyOn(preferences, 'getAmountFormatJson')
    .mockReturnValue({ groupSeparator: '.', decimalSeparator: ',' });
  onTestFinished(() => format.mockRestore());
  const { modelData } = drawLog('Seller', { 71: row });
  await userEvent.fill(field('Hours'), '');
  // The first comma counts as the decimal sign. The second is refused, because the text around it,
  // "7,5", already has one. The change event then rewrites "7,5" as "7.5".
  await userEvent.type(field('Hours'), '7,5,');
  await userEvent.tab();
  expect([modelData[71]?.$hours, input('Hours').value]).toEqual(['7.5', '7.5']);
});

it('a typed change is kept with its whole row, and stands in the next drawing', async () => {
  const { modelData } = drawLog('Seller', { 71: row, 72: row });
  gridOver(modelData);
  expect(input('Comment').value).toBe(row.seller_comments);
  await userEvent.fill(field('Hours'), '');
  // Of these keys, "a", "K" and the second point are refused one by one, which leaves "6.5".
  await userEvent.type(field('Hours'), 'a6K.5.');
  await userEvent.type(field('Comment'), 'K');
  await userEvent.tab();
  // Row 72 is absent because only changed rows are recorded. The switches of row 71 become
  // booleans, since the whole row is read back from its cells and not from the drawn data.
  expect(modelData).toEqual({
    71: {
      ...row,
      isActive: true,
      sla_required: true,
      $hours: '6.5',
      seller_comments: 'Key "B" <lost>K',
      dataModified: true,
    },
  });
  // The drawn data still has the old values, so the new texts can only come from the model.
  drawLog('Seller', { 71: row }, modelData);
  expect([input('Hours').value, input('Comment').value]).toEqual(['6.5', 'Key "B" <lost>K']);
});

it('in Safari on a Mac, where an input tells of a new time after it has lost the focus, that is kept', () => {
  const { modelData } = drawLog('Seller', { 71: row });
  const start = input('Start');
  // Setting the value from a script raises no event. The blur handler has to notice the difference
  // from "08:00" itself, or it would show the old time again and the later change event would
  // store that.
  start.value = '10:30';
  start.dispatchEvent(new Event('blur'));
  start.dispatchEvent(new Event('change', { bubbles: true }));
  expect(start.value).toBe('10:30');
  expect(modelData[71]?.$start_time).toBe('23/02/2026 10:30:00');
});

it('an entered time keeps its day, and an emptied one is stored as empty', async () => {
  const { modelData } = drawLog('Seller', { 71: row });
  expect(document.querySelectorAll('.input-group')).toHaveLength(2);
  await userEvent.fill(field('Start'), '10:30');
  expect(modelData[71]).toMatchObject({
    $start_time: '23/02/2026 10:30:00',
    $left_at: row.$left_at,
  });
  await userEvent.fill(field('Start'), '');
  // The cell reports false for an emptied date, so the recording falls back to reading the cell,
  // which gives an empty text.
  expect(modelData[71]?.$start_time).toBe('');
  await userEvent.fill(field('Start'), '11:00');
  // The cell still remembers 23/02/2026 from before it was emptied, so the new time gets that day
  // and not today.
  expect(modelData[71]?.$start_time).toBe('23/02/2026 11:00:00');
});

it('a day is picked within the bounds of its cell', async () => {
  document.body.innerHTML = engine.compile(template)({
    headings,
    rows: { 71: row },
    side: 'Seller',
  });
  const cell = document.querySelector('[data-col-id="$left_at"]') as HTMLElement;
  cell.setAttribute('maxDate', '26/02/2026 23:59:59');
  const modelData: GridModel = {};
  gridOver(modelData);
  await userEvent.click(field('Left'));
  // The calendar marks its days with the month first, unlike the cells.
  const day = (date: string) => document.querySelector(`[data-day="02/${date}/2026"]`) as Element;
  // The calendar's code is loaded on the first focus, so its days appear with a delay.
  await vi.waitFor(() => expect(day('27')?.className).toContain('-disabled-'));
  await userEvent.click(day('25'));
  expect(modelData[71]?.$left_at).toBe('25/02/2026 17:00:00');
  expect(input('Left').value).toBe('25/02/2026');
  // With the kept time this is 28/02 17:00, and the nearest allowed moment is on another day,
  // 26/02. The entry is therefore dropped, and leaving the input shows the cell's value again.
  await userEvent.fill(field('Left'), '28/02/2026');
  await userEvent.tab();
  expect(modelData[71]?.$left_at).toBe('25/02/2026 17:00:00');
  expect(input('Left').value).toBe('25/02/2026');
  // The bounds are read at each entry, so this needs no new grid. 26/02 17:00 is now too late, but
  // the limit is on the same day and no time was typed, so the time moves to 12:00.
  cell.setAttribute('maxDate', '26/02/2026 12:00:00');
  await userEvent.fill(field('Left'), '26/02/2026');
  await userEvent.tab();
  expect(modelData[71]?.$left_at).toBe('26/02/2026 12:00:00');
});

it('a new drawing puts switches and labels back, and opens the cells by them', () => {
  const changed = { isActive: false, sla_required: false, sla_clause: '', sla_instance: '' };
  // Row 72 lacks `dataModified`, so its "SHORT" is ignored and the drawn "LATE" stays. Together
  // with row 73 that makes the two counted clauses.
  const modelData = {
    71: { ...changed, dataModified: true },
    72: { sla_clause: 'SHORT' },
  };
  drawLog('Consignee', { 71: row, 72: row, 73: row }, modelData);
  expect(input('Delivered').checked).toBe(false);
  // Index 0 is row 71, whose switches are off, and index 1 is row 72, whose switches are on.
  const closed = ['Hours', 'Start', 'Clause', 'Penalty'].map((name) =>
    [0, 1].map((index) => (field(name, index).element() as HTMLInputElement).disabled),
  );
  expect(closed).toEqual(Array(4).fill([true, false]));
  const clauses = [...document.querySelectorAll('[data-attrib-val]')];
  expect(clauses.map((cell) => cell.getAttribute('data-attrib-val'))).toEqual(['', 'LATE', 'LATE']);
  expect(document.querySelector('[data-col-id="sla_instance"]')?.textContent).toBe('');
  expect(serviceStore.SLA).toEqual({ LATE: 2 });
});

it.each(['', '-1'])('a drop-down in which nothing is chosen shows its option "%s"', (value) => {
  const cell = `<td><select data-monitorChanges data-item-type="dropdown" defaultValue="" data-pk-id="7|id|size">
    <option value="${value}">Choose</option><option>Large</option></select></td>`;
  draw(`<table><tr>${cell}</tr></table>`, {});
  // Assigning a value that no option has would leave a drop-down blank, as an empty text would do
  // where the option's value is "-1".
  expect(document.querySelector('select')?.selectedOptions[0]?.text).toBe('Choose');
});

it("a column's handler takes over its changes, also one that comes after the grid", async () => {
  const { modelData } = drawLog('Seller', { 71: row });
  const handler = vi.fn<(change: ColumnChange) => void>();
  // The grid looks for a handler at each change, so registering one after the drawing is early
  // enough.
  VWEH.registerHandler('LOG_DIARY_isActive', VWEC.WUX_CHANGE, handler);
  onTestFinished(() => VWEH.unregisterHandler('LOG_DIARY_isActive', VWEC.WUX_CHANGE));
  await userEvent.click(field('Delivered'));
  expect(handler).toHaveBeenCalledOnce();
  expect(modelData).toEqual({});
  for (const [{ scope, event, setModelData }] of handler.mock.calls) {
    // The handler decides when to record. It passes the grid as `this`, because the recording
    // writes into that object's `modelData`.
    setModelData.call(scope, event);
  }
  expect(modelData[71]).toMatchObject({ isActive: false, dataModified: true });
});

it('what a handler finds wrong is marked beside the cell, until its value changes', async () => {
  drawLog('Seller', { 71: row });
  const judge = ({ elem }: ColumnChange) => {
    const hours = elem as HTMLInputElement;
    // The change event comes before the loss of focus, so this text is set by the time the cell is
    // judged. The grid rewrites a number cell before it calls the handler, which clears the
    // earlier fault, so 7 passes after 25.
    if (Number(hours.value) > 24) hours.setCustomValidity('Too long');
  };
  VWEH.registerHandler('LOG_DIARY_$hours', VWEC.WUX_CHANGE, judge);
  onTestFinished(() => VWEH.unregisterHandler('LOG_DIARY_$hours', VWEC.WUX_CHANGE));
  for (const [hours, fault] of [
    ['25', 'Too long'],
    ['7', ''],
  ] as const) {
    await userEvent.fill(field('Hours'), hours);
    await userEvent.tab();
    expect(input('Hours').parentElement?.querySelector('.ErrMsg')?.textContent).toBe(fault);
    expect(input('Hours').ariaInvalid).toBe(fault ? 'true' : null);
  }
});

it('the check names every open cell that is empty or no number, however often it is asked', async () => {
  // A zero has to be drawn as "0" and not count as empty, while the plate has no value at all.
  const { grid } = draw(resources, { unit: { seats: 0 } });
  const messages = () => [...document.querySelectorAll('.ErrMsg')].map((part) => part.textContent);
  expect(input('Seats').value).toBe('0');
  // The second round shows that a check replaces the error texts and doesn't add to them.
  for (const _ of [1, 2]) {
    expect(grid.isFormValid()).toBe(false);
    expect(grid.faultMessage).toBe('Please fill all required fields');
    expect(messages()).toEqual(['', 'Please Enter Plate', '']);
  }
  await userEvent.type(field('Plate'), 'MH');
  await userEvent.dblClick(field('Plate'));
  await userEvent.copy();
  await userEvent.click(field('Seats'));
  // Pasted text isn't filtered like typed keys, so the letters do get into the number cell and are
  // found when it loses the focus.
  await userEvent.paste();
  await userEvent.tab();
  expect(messages()).toEqual(['Please enter valid numbers', '', '']);
  expect(grid.isFormValid()).toBe(false);
  expect(grid.faultMessage).toBe('Please enter valid numbers');

  // The blanks are copied along with the number, and the change event trims them in the number
  // cell.
  await userEvent.fill(field('Plate'), ' 4 ');
  await userEvent.tripleClick(field('Plate'));
  await userEvent.copy();
  await userEvent.fill(field('Seats'), '');
  await userEvent.paste();
  await userEvent.tab();
  expect(input('Seats').value).toBe('4');
  expect(grid.isFormValid()).toBe(true);
  await userEvent.fill(field('Seats'), '');
  expect(grid.isFormValid()).toBe(false);
  // The user can't correct a closed cell, so the same empty value is no longer a fault.
  input('Seats').disabled = true;
  expect(grid.isFormValid()).toBe(true);
});
