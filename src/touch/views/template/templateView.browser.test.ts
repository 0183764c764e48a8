/*
 * Runs the template views in a real browser page and checks what users, business code and scripts
 * get from them. A test queues the server's answers with answerData, subscribes to events with
 * handle, and then calls showView, which may request records at once, so the answers have to be in
 * place first. Drawing is asynchronous, so the tests poll the page before they touch it. The small
 * readers names, more, fields and open query the document anew at each call, because a redraw
 * replaces the elements and an element kept from before would no longer be on the page.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { type ListValue, listValueIn } from '#core/store/listAnswer';
import type { Store } from '#core/store/store';
import { VRB } from '#core/texts/resourceBundle';
import { formsLostWith, standingForms } from '#forms/submission/standingForms';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { compile, templates } from '#workspace/templates/engine';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { List } from '../../lists/list';
import { usePrecompiledTemplates } from '../../templateFixture';
import { SimpleList } from '../simpleList/simpleList';
import { answerData, handle, requestsSent, showView } from '../viewFixture';
import { TemplateView } from './templateView';

const column = (FLD_COLUMN_ID: string): Column => ({ FLD_COLUMN_ID, FLD_VISIBLE_IND: 'Y' });

/**
 * With two records per page, a total of three takes two requests. The sort position of NAME is
 * what puts sort=NAME into them.
 */
const rows: ViewMetadata = {
  FLD_VIEW_TYPE: 'LIST',
  TEMPLATE_ID: 'NAMES',
  TEMPLATE_CONFIG: 'names.vqtpl',
  FUNCTION_CODE: 'F',
  FLD_RECORDS_PER_PAGE: '2',
  FLD_COLUMN_LIST: [{ ...column('NAME'), FLD_SORT_POSITION: '1' }, column('CITY')],
};

/**
 * The row index is what leads from an element back to its record. The details are shut twice, by
 * the attribute and by the inline style, and opening a row has to show them in spite of both.
 */
const row = `{{#each dataArray}}<tr data-item-id="vq-tpl-record" data-row-index="{{REC_CURR}}"><td>
<b data-single-click="true" data-column-id="NAME">{{primary}}</b>
<input data-input="true" data-column-id="CITY" value="{{secondary}}">
<div data-sibilings="true" hidden style="display: none">More of {{primary}}</div></td></tr>{{/each}}`;

/** Returns for each row whether its details show. */
const open = () =>
  [...document.querySelectorAll<HTMLElement>('[data-sibilings]')].map((one) =>
    one.checkVisibility(),
  );

/**
 * The names contain tags on purpose. If a template didn't escape them, textContent would be A
 * instead of <i>A</i>, and the expectations on names() would fail.
 */
const records = ['A', 'B', 'C'].map((NAME) => ({ NAME: `<i>${NAME}</i>`, CITY: 'Pune' }));
const [a, b, c] = records as [object, object, object];

const names = () => [...document.querySelectorAll('b')].map(({ textContent }) => textContent);
/**
 * Null as soon as the view offers no further records.
 */
const more = () => document.querySelector<HTMLElement>('[data-item-id="vq-tpl-pagination"]');
const fields = () => [...document.querySelectorAll('input')];

beforeEach(() => {
  usePrecompiledTemplates();
  // The metadata in rows names this template by its TEMPLATE_ID. Setting it before each test also
  // undoes what a test with a NAMES template of its own has left.
  templates.NAMES = compile(row);
});

it('draws a row for each record, and leaves what was typed and opened when more come', async () => {
  // The first page, a failure for the second, and then the second page again for the repeated
  // attempt.
  await answerData(
    { records: [a, b], total: 3 },
    { records: [], status: 500 },
    { records: [c], total: 3 },
  );
  usePlainDialogs();
  const drawn = handle(VWEC.AFTER_TEMPLATE_LOAD);
  const { host } = showView(TemplateView, rows);
  await expect.poll(names).toEqual(['<i>A</i>', '<i>B</i>']);
  expect(drawn.mock.calls).toEqual([[{ elem: host, records: expect.any(Array) }]]);
  fields()[1]?.focus();
  await userEvent.fill(fields()[1] as Element, 'Agra');
  // The template has one cell per row, so this opens the details of the second record.
  document.querySelectorAll('td')[1]?.click();
  more()?.click();
  // The second tap comes while the first request is still under way and must not send another.
  // Otherwise four requests would be counted at the end.
  more()?.click();
  await expect.poll(() => document.querySelector('dialog')).not.toBeNull();
  document.querySelector('dialog')?.remove();
  // A failed page leaves the rows that are already there, and the control can be tapped again.
  expect(names()).toHaveLength(2);
  more()?.click();
  await expect.poll(names).toHaveLength(3);
  // Three of three records are shown now, so the control has gone.
  expect(more()).toBeNull();
  expect(fields().map(({ value }) => value)).toEqual(['Pune', 'Agra', 'Pune']);
  expect(open()).toEqual([false, true, false]);
  const sent = (await requestsSent()).map(({ start, limit, sort }) => [start, limit, sort]);
  // Both attempts at the second page start at 2, so the failure hasn't moved the position in the
  // list.
  expect(sent).toEqual([
    ['0', '2', 'NAME'],
    ['2', '2', 'NAME'],
    ['2', '2', 'NAME'],
  ]);
});

it.each<[string, (value: ListValue) => unknown]>([
  ['takes a record out', ({ ALL_RECORDS }) => (ALL_RECORDS as object[]).pop()],
  ['leaves out the total', (value) => delete value.TOTAL_COUNT],
])('offers no more than the server has, also when business code %s', async (_what, change) => {
  await answerData({ records: [a, b] });
  handle(VWEC.AFTER_DATA_LOAD, (...given) => change(listValueIn(given.at(-1))));
  showView(TemplateView, rows);
  // The pop takes out B, the last record, so the poll waits for A, which stays in both cases.
  await expect.poll(names).toContain('<i>A</i>');
  expect(more()).toBeNull();
});

it('tells business code of taps and changes, and opens one row at a time', async () => {
  await answerData({ records: [a, b] });
  const told: unknown[][] = [];
  for (const event of [VWEC.ROW_CLICK, VWEC.CELL_CLICK, VWEC.CELL_DATA_CHANGE]) {
    handle(event, (...given) => told.push([event, ...given]));
  }
  const getContextMenu = vi.fn();
  const { contextMenuRenderer } = vq;
  vq.contextMenuRenderer = { getContextMenu } as never;
  // The renderer belongs to the global vq object, so it has to be put back for the tests that
  // follow, even if this one fails.
  onTestFinished(() => {
    vq.contextMenuRenderer = contextMenuRenderer;
  });
  showView(TemplateView, rows);
  await expect.poll(names).toHaveLength(2);

  await userEvent.fill(fields()[0] as Element, 'Agra');
  // Leaving the field is what makes the browser fire its change event.
  await userEvent.tab();
  // Both matchers include the CITY of the loaded records, so they also demand that the record
  // still says Pune after Agra was typed into its field.
  const [first, second] = [a, b].map((record) => expect.objectContaining(record));
  // The splice empties the list as well, so the later expectation sees nothing but the taps.
  expect(told.splice(0)).toEqual([['cellDataChangeHandler', first, 'CITY', 'Agra', 'Pune']]);
  expect(getContextMenu).not.toHaveBeenCalled();

  // The name is marked with data-single-click and lies in the first row. The cell in the second
  // row has no such mark, so a tap on it opens the row and its menu but raises no click event.
  const name = document.querySelectorAll('b')[0];
  const cell = document.querySelectorAll('td')[1];
  name?.click();
  cell?.click();
  for (const tapped of [name, cell]) {
    // A detail of 2 marks the second click of a double click. It must neither raise the events
    // again nor close the row that the first click has opened.
    tapped?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  }
  expect(told).toEqual([
    ['rowclick', 0, first],
    ['cellclick', 'NAME', '<i>A</i>', first],
  ]);
  expect(getContextMenu.mock.calls.map(([view, record]) => [view, record])).toEqual([
    ['V1_MINE', first],
    ['V1_MINE', second],
  ]);
  // The tap on the name had opened the first row, and the tap on the second row closed it again.
  await expect.poll(open).toEqual([false, true]);
  cell?.click();
  await expect.poll(open).toEqual([false, false]);
  // Closing a row doesn't ask for its menu again, so the count stays at one call for each opened
  // row.
  expect(getContextMenu).toHaveBeenCalledTimes(2);
});

it.each([
  ['PAGING', List],
  ['CLASSIC_GRID', SimpleList],
] as const)('a %s whose metadata name a template draws its rows so', async (type, View) => {
  // The same metadata goes to views of other types, which have to hand their rows over to the
  // template and still request pages of two.
  await answerData({ records: [a, b] });
  const { view } = showView<List | SimpleList>(View, { ...rows, FLD_VIEW_TYPE: type });
  await expect.poll(names).toEqual(['<i>A</i>', '<i>B</i>']);
  expect(await requestsSent()).toMatchObject([{ VIEW_ID: 'V1', limit: '2' }]);
  // Business code may call this even if the rows come from a template.
  if (view instanceof List) view.createColumnFilter();
  expect(names()).toHaveLength(2);
  view.destroy();
  // The rows must leave the page together with the view.
  expect(names()).toEqual([]);
});

it('a template for the whole widget gets all records, which business code may change', async () => {
  await answerData({ records: [a, b] });
  // The handler reverses the array in place, and the template draws from that same array, so B
  // comes first.
  const drawn = handle(VWEC.BEFORE_TEMPLATE_LOAD, ({ config }) => config.resp.records.reverse());
  // The tags are written as entities, and the closing tag has a backslash in place of its slash.
  // The names come out right only if both are turned back before compiling.
  showView(TemplateView, {
    FLD_VIEW_TYPE: 'TEMPLATE',
    FUNCTION_CODE: 'F',
    FLD_RECORDS_PER_PAGE: '1',
    TEMPLATE_CONFIG: '{{#each records}}&lt;b&gt;{{NAME}}&lt;&bsol;b&gt;{{/each}}',
  });
  await expect.poll(names).toEqual(['<i>B</i>', '<i>A</i>']);
  expect(drawn).toHaveBeenCalledOnce();
  // No limit is sent although the metadata asks for one record per page, because a template that
  // arranges the records itself needs all of them.
  expect((await requestsSent())[0]?.limit).toBeUndefined();
});

it('all that is chosen in a list of several stays when more records come', async () => {
  templates.NAMES =
    compile(`{{#each dataArray}}<tr data-row-index="{{REC_CURR}}"><td><b>{{primary}}</b>
    <select multiple data-input="true" data-column-id="CITY"><option>Agra</option><option selected>Kochi</option>
    <option>Pune</option></select></td></tr>{{/each}}`);
  await answerData({ records: [a, b], total: 3 }, { records: [c], total: 3 });
  showView(TemplateView, rows);
  await expect.poll(names).toHaveLength(2);
  await userEvent.selectOptions(document.querySelector('select') as HTMLElement, ['Agra', 'Pune']);
  more()?.click();
  await expect.poll(names).toHaveLength(3);
  const chosen = [...document.querySelectorAll('option:checked')];
  // The first row keeps both choices of the user without its preset Kochi. The second row and the
  // new third one show their preset, which makes four chosen options.
  expect(chosen.map(({ textContent }) => textContent)).toEqual(['Agra', 'Pune', 'Kochi', 'Kochi']);
});

it('the user would lose what stands in the fields of a template until its row is saved', async () => {
  await answerData({ records: [a, b], total: 3 }, { records: [c], total: 3 });
  const { host } = showView(TemplateView, rows);
  host.dataset.widgetid = 'W1';
  await expect.poll(names).toHaveLength(2);
  await userEvent.fill(fields()[0] as Element, 'Agra');
  more()?.click();
  await expect.poll(names).toHaveLength(3);
  await expect.poll(() => formsLostWith()).toHaveLength(1);
  // Opens a row and answers all forms that stand then as saved, which should settle the fields of
  // that row alone. Returns how many forms with unsaved input remain.
  const saveWith = async (row: number) => {
    await userEvent.click(document.querySelectorAll('b')[row] as Element);
    for (const { handleAnswer } of standingForms()) handleAnswer?.({ OD_STATUS: 'SUCCESS' });
    return formsLostWith().length;
  };
  // The calls run one after the other. Saving the second row leaves the input typed into the
  // first, so 1 remains, and saving the first row brings it to 0.
  expect([await saveWith(1), await saveWith(0)]).toEqual([1, 0]);
});

it('each record has its own choice among radio buttons, and one of them can be chosen among all', async () => {
  await answerData({ records: [a, b] });
  // WAY occurs twice within a record and so is a choice inside it. MAIN occurs once in each record
  // and so is a choice among the records.
  const radio = (name: string) => `<input type="radio" name="${name}" data-input="true">`;
  showView(TemplateView, {
    FLD_VIEW_TYPE: 'TEMPLATE',
    FUNCTION_CODE: 'F',
    TEMPLATE_CONFIG: `{{#each records}}<p data-row-index="{{@index}}">${radio('WAY')}${radio('WAY')}${radio('MAIN')}</p>{{/each}}`,
  });
  await expect.poll(fields).toHaveLength(6);
  // Fields 0 to 2 belong to the first record and 3 to 5 to the second. The clicks on 0 and 4 both
  // last, while the click on 5 takes the choice of MAIN away from 2.
  for (const index of [0, 4, 2, 5]) await userEvent.click(fields()[index] as Element);
  expect(fields().map(({ checked }) => checked)).toEqual([true, false, false, false, true, true]);
});

it('a form in a template never reloads the page, unless it has an address', async () => {
  await answerData({ records: [a, b] });
  const form = (attributes: string) => `<form ${attributes}><input><button>Send</button></form>`;
  const left: boolean[] = [];
  // This listens on the window, where the event arrives after the handlers further in, so
  // defaultPrevented tells what the view has decided. Preventing the default here keeps the third
  // form from leaving the test page.
  const noteSubmit = (event: Event) => {
    left.push(!event.defaultPrevented);
    event.preventDefault();
  };
  addEventListener('submit', noteSubmit);
  onTestFinished(() => removeEventListener('submit', noteSubmit));
  showView(TemplateView, {
    FLD_VIEW_TYPE: 'TEMPLATE',
    FUNCTION_CODE: 'F',
    TEMPLATE_CONFIG: form('') + form('action="#"') + form('action="/bank" target="_blank"'),
  });
  await expect.poll(fields).toHaveLength(3);
  for (const field of fields()) {
    await userEvent.click(field);
    await userEvent.keyboard('{Enter}');
  }
  document.querySelector<HTMLElement>('form button')?.click();
  // Enter in each of the three forms gives the first three values, and the button of the first
  // form gives the last. Only the form with a real address may submit.
  expect(left).toEqual([false, false, true, false]);
});

it('a template without columns and function stands alone', async () => {
  await answerData({ records: [a] });
  const fm = { rowClickHandler: vi.fn(), cellClickHandler: vi.fn() };
  const alone = {
    FLD_VIEW_TYPE: 'TEMPLATE',
    TEMPLATE_ID: 'PAGE',
    TEMPLATE_CONFIG:
      '&lt;b data-single-click="true"&gt;Hello&lt;&bsol;b&gt;&lt;input data-input="true"&gt;',
  } as const;
  const changed = handle(VWEC.CELL_DATA_CHANGE);
  showView(TemplateView, alone, { scope: { fm, config: { itemId: 'I1' } } });
  await expect.poll(names).toEqual(['Hello']);
  document.querySelector('b')?.click();
  // There is no record and no data-column-id, so business code gets empty strings for both.
  expect(fm.cellClickHandler.mock.calls).toEqual([['I1', '', 'Hello', '']]);
  await userEvent.fill(fields()[0] as Element, 'Agra');
  await userEvent.tab();
  expect(changed.mock.calls).toEqual([['', '', 'Agra', '']]);
  // An answer was ready, but a template without columns and function must not ask for it.
  expect(await requestsSent()).toEqual([]);
});

it('rows keep their records, and what the user has entered and opened, when a script changes others', async () => {
  const tapped = handle(VWEC.CELL_CLICK);
  // The unique column lets the store find its records by NAME when a script updates or removes
  // them.
  await answerData({ records: [a, b, c], additionalData: { UNIQUE_COLUMN: 'NAME' } });
  const { view } = showView(TemplateView, rows);
  await expect.poll(names).toHaveLength(3);
  await userEvent.fill(fields()[1] as Element, 'Agra');
  document.querySelectorAll('td')[1]?.click();
  const { store } = view as unknown as { store: Store };
  store.updateData([{ NAME: '<i>C</i>', CITY: 'Delhi' }]);
  // Removing A moves B from row 1 to row 0. What was typed and opened has to follow the record and
  // not the position.
  store.removeData([{ NAME: '<i>A</i>' }]);
  await expect.poll(names).toEqual(['<i>B</i>', '<i>C</i>']);
  expect(fields().map(({ value }) => value)).toEqual(['Agra', 'Delhi']);
  expect(open()).toEqual([true, false]);
  document.querySelector('b')?.click();
  // The third argument of the event is the record, which must be B although B now stands where A
  // was.
  expect(tapped.mock.calls.at(-1)?.[2]).toMatchObject(b);
});

it('typing in the details of a row goes on when a script removes another', async () => {
  templates.NAMES = compile(`{{#each dataArray}}
    <tr data-item-id="vq-tpl-record" data-row-index="{{REC_CURR}}"><td><b>{{primary}}</b>
    <p data-sibilings="true" style="display: none"><input data-input="true"></p></td></tr>{{/each}}`);
  await answerData({ records: [a, b], additionalData: { UNIQUE_COLUMN: 'NAME' } });
  const { view } = showView(TemplateView, rows);
  await expect.poll(names).toHaveLength(2);
  // The field lies in closed details and can take the focus only after its row has been opened.
  document.querySelectorAll('b')[1]?.click();
  await userEvent.click(fields()[1] as Element);
  await userEvent.keyboard('Ag');
  const { store } = view as unknown as { store: Store };
  store.removeData([{ NAME: '<i>A</i>' }]);
  await expect.poll(names).toHaveLength(1);
  // The keys go to whatever has the focus. The result is Agra only if the redrawn field has both
  // the focus and the caret after Ag; with the caret in front it would be raAg.
  await userEvent.keyboard('ra');
  expect(fields()[0]?.value).toBe('Agra');
});

it('without records only the text for that shows', async () => {
  VRB.addBundle('framework', { NO_DATA_MSG: 'Nothing' });
  await answerData({ records: [] });
  const { host } = showView(TemplateView, rows);
  await expect.poll(() => host.textContent).toBe('Nothing');
  // The text for the view with the ID V1 is preferred to the general one here.
  VRB.appendBundle('framework', { V1_NO_DATA_MSG: 'No names' });
  const own = showView(TemplateView, { ...rows, FLD_BUNDLE_KEY: 'names' });
  await expect.poll(() => own.host.textContent).toBe('No names');
});
