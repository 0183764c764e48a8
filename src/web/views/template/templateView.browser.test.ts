/*
 * Runs the template view in a browser from the answer to the events that business code gets. The
 * tests cover drawing and reloading, clicks and inputs, ticks that select records, records inside
 * a record, changes by business code and a view that doesn't load. The templates mark their
 * elements with a column and a position, and by these marks the view finds the record that an
 * event is about. Most steps poll first, since drawing follows the answer later.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsOf } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import type { TemplateView } from './templateView';
import './templateView';

const show = (
  TEMPLATE_CONFIG: string,
  more: ViewMetadata = {},
  settings: Partial<WidgetAppConfig> = {},
) =>
  showView({ FLD_VIEW_TYPE: 'TEMPLATE', TEMPLATE_CONFIG, ...more }, settings)
    .view as unknown as TemplateView;

/**
 * The position is left as a placeholder, which the template fills in for each record as it draws
 * it.
 */
const mark = (column: string, kind = 'data-action', position = '{{RECORD_CURR}}') =>
  `${kind}="true" COLUMN_ID="${column}" RECORD_CURR="${position}"`;

const order = `<div><p>
  <button ${mark('NO')}>{{NO}}</button><input ${mark('NOTE', 'data-input')} value="{{NOTE}}">
</p></div>`;

/**
 * Makes new objects on each call, so the two answers of a test share no record.
 */
const orders = () => [
  { NO: '<i>1</i>', NOTE: '' },
  { NO: '2', NOTE: 'soon' },
];

it('shows each record, and tells of a click and of what the user enters', async () => {
  await answerData({ records: orders() }, { records: orders() });
  const click = handle(VWEC.CELL_CLICK);
  const change = handle(VWEC.CELL_DATA_CHANGE);
  const drawn = handle(VWEC.AFTER_TEMPLATE_LOAD);
  const uData = { town: 'Pune' };
  const view = show(order, {}, { uData, WGT_TITLE: 'Claims &amp; notes', WGT_HEADER_IND: 'Y' });
  // Two braces escape the value, so its tags show as text.
  await expect.poll(() => textsOf('button')).toEqual(['<i>1</i>', '2']);
  expect(textsOf('h1')).toEqual(['Claims & notes']);
  await userEvent.click(page.getByRole('button', { name: '2' }));
  const [first, second] = view.getRecords();
  // The event carries the record of the button, its column and the fields of the address.
  expect(click.mock.lastCall).toEqual([{ record: second, columnId: 'NO', uData }]);

  // The first input on the page belongs to the first record.
  await userEvent.type(find('input'), 'hello');
  await userEvent.tab();
  expect(first?.NOTE).toBe('hello');
  expect(change.mock.lastCall).toEqual([{ record: first, columnId: 'NOTE', uData }]);

  await expect.poll(() => drawn.mock.calls).toHaveLength(1);
  // When business code hears of the drawing, the element is already on the page and holds the
  // paragraphs of both records.
  const [{ elem }] = drawn.mock.lastCall as [{ elem: HTMLElement }];
  expect([elem.isConnected, elem.querySelectorAll('p').length]).toEqual([true, 2]);
  view.reloadData();
  await expect.poll(() => find('input').getAttribute('value')).toBe('');
  await expect.poll(() => drawn.mock.calls).toHaveLength(2);
  // Two buttons and not four, as the reload replaces the old records.
  expect(textsOf('button')).toHaveLength(2);
  // A reload asks for the page on show again and doesn't go on to the next one.
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['0', '0']);
});

it('a double tap on a record counts once, but on a box twice, as that changes twice', async () => {
  await answerData({ records: [{ NO: 1 }] });
  const click = handle(VWEC.CELL_CLICK);
  show(`<div><button ${mark('OPEN')}>Open</button><input type="checkbox" ${mark('PICK')}></div>`);
  await userEvent.dblClick(page.getByRole('button'));
  await userEvent.dblClick(page.getByRole('checkbox'));
  // The second tap on the button is dropped. A box is ticked by the first tap and cleared by the
  // second, so both have to be told.
  expect(click.mock.calls.map(([{ columnId }]) => columnId)).toEqual(['OPEN', 'PICK', 'PICK']);
});

it('markup of a record shows, but no script in it runs', async () => {
  await answerData({ records: [{ NOTE: '<b>Late</b><script>globalThis.hit = 1</script>' }] });
  // Three braces put the value in as markup. Its `b` becomes an element, and its script must not
  // set the global.
  show('<div><p>{{{NOTE}}}</p></div>');
  await expect.poll(() => textsOf('p > b')).toEqual(['Late']);
  expect(globalThis).not.toHaveProperty('hit');
});

// With one record that has a SUB_REC, positions count within that list: 'Back' is at 2, and the
// chair itself isn't what a click is about.
it('a record alone shows the records inside it, and a click or a change is about one of those', async () => {
  const parts = () => [{ NAME: 'Leg' }, { NAME: 'Seat' }, { NAME: 'Back' }];
  await answerData({ records: [{ NAME: 'Chair', SUB_REC: parts() }] });
  const click = handle(VWEC.CELL_CLICK);
  const view = show(`<div><table><tbody>{{#each SUB_REC}}<tr RECORD_CURR="{{RECORD_CURR}}">
    <td ${mark('NAME')} SUB_RECORD_CURR="7">{{NAME}}</td>
    <td><input ${mark('NAME', 'data-input')} value="{{NAME}}"></td>
  </tr>{{/each}}</tbody></table></div>`);
  await userEvent.click(page.getByText('Back'));
  const record = { NAME: 'Back', RECORD_CURR: 2 };
  // The view passes SUB_RECORD_CURR on as the text that the template gives, here a fixed '7'.
  expect(click.mock.lastCall).toMatchObject([{ record, columnId: 'NAME', subRecord: '7' }]);
  const change = handle(VWEC.CELL_DATA_CHANGE);
  // The second input is that of 'Seat', at position 1.
  await userEvent.fill(document.querySelectorAll('input')[1] as HTMLElement, 'Cushion');
  await userEvent.tab();
  expect(change.mock.lastCall).toMatchObject([{ record: { NAME: 'Cushion', RECORD_CURR: 1 } }]);
  // Business code can hand back the record that it got from the event, and the cell of that record
  // shows the new name.
  view.setColumnData(change.mock.lastCall?.[0].record, { columnId: 'NAME', val: 'Pillow' });
  expect(textsOf('td:first-child')).toEqual(['Leg', 'Pillow', 'Back']);
});

it('ticks select records, a radio button deselects the others, and neither is a click on a cell', async () => {
  await answerData({ records: [{ NO: 1 }, { NO: 2 }] });
  const click = handle(VWEC.CELL_CLICK);
  // The boxes also carry the mark of a cell that can be clicked, so the last check shows that the
  // tick takes precedence.
  const box = (type: string) =>
    `<label><input type="${type}" name="pick" data-chk-single="true" ${mark('NO')}>${type} {{NO}}</label>`;
  const view = show(`<div>${box('radio')}${box('checkbox')}</div>`);
  const chosen = () => view.getExactSelections().map(({ NO }) => NO);
  await userEvent.click(page.getByLabelText('radio 1'));
  // A browser fires no change event on the radio button that loses its tick, so the view itself
  // has to drop record 1.
  await userEvent.click(page.getByLabelText('radio 2'));
  expect(chosen()).toEqual([2]);
  view.reloadData();
  // New records come without a selection.
  await expect.poll(chosen).toEqual([]);
  await userEvent.click(page.getByLabelText('checkbox 1'));
  await userEvent.click(page.getByLabelText('checkbox 2'));
  // The second click on box 1 takes its tick away, which leaves record 2.
  await userEvent.click(page.getByLabelText('checkbox 1'));
  expect(chosen()).toEqual([2]);
  expect(click).not.toHaveBeenCalled();
});

it('ticks select the records inside a record alone', async () => {
  const parts = [{ NAME: 'Leg' }, { NAME: 'Seat' }, { NAME: 'Back' }];
  await answerData({ records: [{ NAME: 'Chair', SUB_REC: parts }] });
  const view = show(`<div>{{#each SUB_REC}}<label>
    <input type="checkbox" data-chk-single="true" RECORD_CURR="{{RECORD_CURR}}">{{NAME}}
  </label>{{/each}}</div>`);
  // 'Seat' comes twice, so it ends without a tick, while 'Leg' and 'Back' stay selected.
  for (const name of ['Leg', 'Seat', 'Back', 'Seat']) {
    await userEvent.click(page.getByLabelText(name));
  }
  expect(view.getExactSelections().map(({ NAME }) => NAME)).toEqual(['Leg', 'Back']);
});

it('records inside a record alone keep their own choices', async () => {
  await answerData({ records: [{ SUB_REC: [{ NAME: 'Leg' }, { NAME: 'Seat' }] }] });
  // The radio buttons of both records have the same name. A browser would take them for one group,
  // in which the choice for 'Seat' clears the one for 'Leg'.
  const choice = (kind: string) =>
    `<label><input type="radio" name="kind" value="${kind}" ${mark('KIND', 'data-input')}>${kind} {{NAME}}</label>`;
  const view = show(`<div>{{#each SUB_REC}}${choice('New')}${choice('Old')}{{/each}}</div>`);
  await userEvent.click(page.getByLabelText('Old Leg'));
  await userEvent.click(page.getByLabelText('New Seat'));
  // The value of the chosen button goes into the record under KIND, even though the answer had no
  // such column.
  expect(view.getRecords()).toMatchObject([{ SUB_REC: [{ KIND: 'Old' }, { KIND: 'New' }] }]);
  await expect.element(page.getByLabelText('Old Leg')).toBeChecked();
});

it('business code changes the cells of a record in its row', async () => {
  await answerData({ records: [{ NO: 1 }, { NO: 2 }] });
  // The cell of NO has no position of its own and is found through its row, while that of TOWN
  // carries one.
  const view = show(`<div><table><tbody><tr RECORD_CURR="{{RECORD_CURR}}">
    <td COLUMN_ID="NO">{{NO}}</td><td ${mark('TOWN')}></td>
  </tr></tbody></table></div>`);
  await expect.poll(() => textsOf('td')).toEqual(['1', '', '2', '']);
  const [, second] = view.getRecords();
  // 0 must show as '0' and not as an empty cell. The first row keeps its values.
  view.setColumnData(second, [
    { columnId: 'NO', val: 0 },
    { columnId: 'TOWN', val: 'Pune' },
  ]);
  view.addClass(second, { columnId: 'TOWN' }, 'is-new');
  expect(textsOf('td')).toEqual(['1', '', '0', 'Pune']);
  expect(textsOf('.is-new')).toEqual(['Pune']);
  expect(second).toMatchObject({ NO: 0, TOWN: 'Pune' });
  view.removeClass(second, { columnId: 'TOWN' }, 'is-new');
  expect(textsOf('.is-new')).toEqual([]);
});

// A placeholder without a record gives an empty text. Business code is still asked once for its
// fields, though no request follows.
it('without loading it shows the template without values, and sends no request', async () => {
  await answerData({ records: [] });
  const click = handle(VWEC.CELL_CLICK);
  const prepare = handle(VWEC.EXTRA_PARAMS_HDLR);
  const view = show('<p>Hello {{NAME}}</p><button data-action="true">Go</button>', {
    FLD_AUTOLOAD_IND: 'N',
  });
  await userEvent.click(page.getByRole('button', { name: 'Go' }));
  expect(textsOf('p')).toEqual(['Hello']);
  expect(prepare).toHaveBeenCalledOnce();
  // A click is told even so, with no record to go with it.
  expect(click.mock.lastCall?.[0].record).toBeUndefined();
  // None of these calls may throw or send anything in a view that doesn't load, not even a change
  // for a record that is undefined.
  view.reloadData();
  view.updateParams({ NO: 1 });
  view.setColumnData(undefined, { columnId: 'NO', val: 1 });
  expect([view.getRecords(), view.getSelections(), await requestsSent()]).toEqual([[], [], []]);
});
