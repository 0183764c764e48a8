/*
 * Tests lists in a real browser, from the first request to the taps of the user. Each test queues
 * its answers with answerData, draws a list with open and then compares the rows on the page and
 * the requests that were sent. The answers are used up in order, so their number and sequence must
 * fit the requests that the taps cause. An answer marked as held waits for releaseAnswers, which
 * lets a test act while a request is under way. Checks on rows poll, because the records come
 * later than the tap.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { Store } from '#core/store/store';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/styles/styles';
import { preferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import '#workspace/templates/templateManager';
import type { LoadedViewConfig } from '#workspace/contract/view';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { answerData, handle, requestsSent, showView } from '../views/viewFixture';
import { List } from './list';
import './property/propertyTable';
import './view/listTable';

/**
 * The id also serves as the key of the heading, so the tests can expect headings such as CITY
 * without adding texts for them.
 */
const column = (FLD_COLUMN_ID: string, fields: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_VISIBLE_IND: 'Y',
  FLD_CHANNEL_ID: 'A',
  ...fields,
});

/**
 * The filter's menu offers AMT and then DUE, the two columns that allow it; tests reach DUE as the
 * last child. Where the width doesn't hold all four columns, these two move to the details of a
 * row.
 */
const columns = [
  column('NO', { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' }),
  column('CITY'),
  column('AMT', { FLD_DATA_TYPE: 'float', FLD_FILTER_ENABLE_IND: 'Y' }),
  column('DUE', { FLD_DATA_TYPE: 'date', FLD_FILTER_ENABLE_IND: 'Y' }),
];

/**
 * The numbers run on from the first one: records(3) gives N-3 and N-4, which makes a second page
 * after records(1).
 */
const records = (first: number, count = 2) =>
  Array.from({ length: count }, (_, index) => ({
    NO: `N-${first + index}`,
    CITY: 'Pune',
    AMT: '10',
    DUE: '05/06/2026',
  }));

/**
 * The total counts the records of all pages. With the default of 5 and two records a page, a third
 * page holds the last one.
 */
const page = (first: number, total = 5) => ({ records: records(first), total });

const open = (view: ViewMetadata = {}, more: Partial<LoadedViewConfig> = {}) =>
  showView(
    List,
    { FLD_VIEW_TYPE: 'PAGING', FLD_RECORDS_PER_PAGE: '2', FLD_COLUMN_LIST: columns, ...view },
    more,
  );

/** Business code chooses the paging before the view starts. */
const pageBy = (paginationType: string) =>
  handle(VWEC.VQAPPBEFOREINITIALIZE, function (this: object) {
    // The handler changes the object that it gets as "this", so it can't be an arrow function.
    Object.assign(this, { paginationType });
  });

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const numbers = () => texts('tbody .column_NO');
/**
 * The cast hides that the result is null where nothing matches. Some tests expect that null; a tap
 * on a missing element throws and so fails the test.
 */
const find = (selector: string) => document.querySelector(selector) as HTMLInputElement;
const tap = (selector: string) => find(selector).click();
/**
 * Compares the whole column, so a row too many fails as well as one that is missing.
 */
const shows = (...wanted: string[]) => expect.poll(numbers).toEqual(wanted);
/**
 * The offsets come as strings: with two records a page, "0", "2" and "4" are the first three
 * pages.
 */
const starts = async () => (await requestsSent()).map(({ start }) => start);

// The tests compare with these texts, so they are set here and don't depend on the framework's own
// wording.
beforeEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_PAGIN_LABEL: 'More',
    NO_DATA_MSG: 'No payments',
    ERR_INVALID_DATE: 'Enter a valid date.',
  });
});

it('asks for a page in the order of the view, and shows it as text', async () => {
  // Put into the page as markup, this would become an image without any text, and the column could
  // not show the whole string.
  const hostile = '<img src=x onerror="window.hit=1">';
  await answerData({ records: [{ NO: hostile, CITY: 'Pune', REC: 1 }] });
  open({}, { extraParams: { REFRESH_DATA: 'Y' } });
  await shows(hostile);
  const [request] = await requestsSent();
  const order = { start: '0', limit: '2', sort: 'NO', dir: 'ASC' };
  expect(request).toMatchObject({ VIEW_ID: 'V1', REFRESH_DATA: 'Y', ...order });
  // The row carries its full record, including REC, which has no column, but without the REC_ID.
  expect(JSON.parse(find('tbody tr').dataset.json ?? '')).toMatchObject({ NO: hostile, REC: 1 });
  expect(find('tbody tr').dataset.json).not.toContain('REC_ID');
  expect(find('tfoot')).toBeNull();
});

it('a list without records says so', async () => {
  await answerData({ records: [] });
  open();
  await expect.poll(() => texts('tbody tr')).toEqual(['No payments']);
});

it('more records follow with the ticks and the typed values of the earlier ones', async () => {
  // The template puts a field for the user into the cell, with the value of the record as its
  // start.
  const FLD_COL_TEMPLATE = '<input data-input="true" data-column-id="CITY" value="{{tplData}}">';
  // The method "with" returns a copy, so the columns that the other tests share stay as they are.
  const withField = columns.with(1, column('CITY', { FLD_COL_TEMPLATE }));
  await answerData(page(1), { ...page(3), held: true }, { records: records(5, 1), total: 5 });
  open({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_COLUMN_LIST: withField });
  await shows('N-1', 'N-2');
  tap('tr[data-row-index="1"] .selTypeTDCoumn input');
  await userEvent.fill(find('tr[data-row-index="0"] [data-input]'), 'Agra');
  // The second tap comes while the answer to the first is held. It must not send another request,
  // so the offsets are "0" and "2" and not "0", "2", "2".
  tap('[id$=V1_MINE_MORE_BTN]');
  tap('[id$=V1_MINE_MORE_BTN]');
  await expect.poll(starts).toEqual(['0', '2']);
  await commands.releaseAnswers('/records');
  await shows('N-1', 'N-2', 'N-3', 'N-4');
  // The tick was set on the second row before the list grew and must still belong to N-2 alone.
  expect(texts('tr:has(.selTypeTDCoumn :checked) .column_NO')).toEqual(['N-2']);
  expect(find('tr[data-row-index="0"] [data-input]').value).toBe('Agra');
  tap('[id$=V1_MINE_MORE_BTN]');
  await shows('N-1', 'N-2', 'N-3', 'N-4', 'N-5');
  // Five of five records are shown, so the button for more has gone.
  expect(find('[id$=_MORE_BTN]')).toBeNull();
});

it('a script changes one row while the user types in another', async () => {
  const FLD_COL_TEMPLATE = `<input data-input="true" data-column-id="CITY" value="{{tplData}}">
    <input data-input="true" data-column-id="SUM" value="{{record.AMT}}">`;
  const changed = handle(VWEC.CELL_DATA_CHANGE);
  // The unique column lets the store find the records that the script names by NO.
  await answerData({ records: records(1, 3), additionalData: { UNIQUE_COLUMN: 'NO' } });
  const FLD_COLUMN_LIST = columns.with(1, column('CITY', { FLD_COL_TEMPLATE }));
  const { view } = open({ FLD_COLUMN_LIST });
  await shows('N-1', 'N-2', 'N-3');
  const shown = () =>
    [...document.querySelectorAll<HTMLInputElement>('[data-input]')].map(({ value }) => value);
  await userEvent.fill(find('tr[data-row-index="1"] [data-input]'), 'Ag');
  // This field keeps the focus, while "Ag" in the row above has been typed and left.
  await userEvent.fill(find('tr[data-row-index="2"] [data-input]'), 'Ko');
  const store = view.store as Store;
  // The update overwrites the typed "Ag" in N-2. The removal then moves both remaining rows up by
  // one, so a field found by its row index would be the wrong one.
  store.updateData([{ NO: 'N-2', CITY: 'Delhi', AMT: '20' }]);
  store.removeData([{ NO: 'N-1' }]);
  await shows('N-2', 'N-3');
  // Goes to whatever has the focus. The letters complete "Ko" only if the field of N-3 has kept
  // both its text and the focus.
  await userEvent.keyboard('chi');
  // Two fields a row: N-2 shows the new town and amount of the script, N-3 the user's town and its
  // old amount.
  expect(shown()).toEqual(['Delhi', '20', 'Kochi', '10']);
  // The third argument is the new value. The field still has the focus, so the rest of the typing
  // has not been reported yet.
  expect(changed.mock.calls.at(-1)?.[2]).toBe('Ko');
  // Business code may take a record from the store by this number.
  expect(find('tbody tr')).toMatchObject({ REC_CURR: 0 });
});

it.each([
  ['text', '{Home}{ArrowRight}3', '4', '234500'],
  ['text', '{End}', '0', '25000'],
  ['number', '{End}', '0', '25000'],
])(
  'typing in an open row goes on at its place when a script removes another: %s, %s',
  async (type, before, after, whole) => {
    // The field starts with 2500. In the first case the caret goes behind the 2 and a 3 gives
    // 23500; after the removal the 4 must follow that 3, giving 234500. A caret thrown to the end
    // would give 235004. Number fields are a case of their own, because browsers don't tell a
    // script where their caret is.
    const FLD_COL_TEMPLATE = `<input type="${type}" data-input="true" data-column-id="AMT" value="2500">`;
    await answerData({ records: records(1, 3), additionalData: { UNIQUE_COLUMN: 'NO' } });
    const { view } = open({
      FLD_COLUMN_LIST: columns.with(2, column('AMT', { FLD_COL_TEMPLATE })),
    });
    await shows('N-1', 'N-2', 'N-3');
    tap('tr[data-row-index="1"] .row-toggle');
    // The column of amounts stands in the details of the open row here, so the field is looked up
    // in the description list.
    await userEvent.click(find('dl input'));
    await userEvent.keyboard(before);
    (view.store as Store).removeData([{ NO: 'N-1' }]);
    await shows('N-2', 'N-3');
    await userEvent.keyboard(after);
    expect(find('dl input').value).toBe(whole);
    // The details must still follow N-2, although its index has changed from 1 to 0.
    expect(texts('tr:has(+ .row-details) .column_NO')).toEqual(['N-2']);
  },
);

it('files and several choices stay in their rows when further records come', async () => {
  // Agra is chosen from the start, which makes a choice that the user has emptied differ from one
  // that was left alone.
  const FLD_COL_TEMPLATE = `<input aria-label="Note {{record.NO}}" data-input="true" data-column-id="CITY">
    <input type="file" aria-label="File {{record.NO}}" data-input="true" data-column-id="CITY">
    <select multiple aria-label="Towns {{record.NO}}" data-input="true" data-column-id="CITY">
      <option selected>Agra</option><option>Kochi</option><option>Pune</option></select>`;
  await answerData(page(1, 4), page(3, 4));
  open({ FLD_COLUMN_LIST: columns.with(1, column('CITY', { FLD_COL_TEMPLATE })) });
  await shows('N-1', 'N-2');
  const entered = () =>
    [...document.querySelectorAll<HTMLElement>('tbody .column_CITY')].map((cell) => [
      cell.querySelector('input')?.value,
      cell.querySelector<HTMLInputElement>('[type="file"]')?.files?.[0]?.name,
      ...[...cell.querySelectorAll('option:checked')].map(({ textContent }) => textContent),
    ]);
  const labelled = (label: string) => find(`[aria-label="${label}"]`);
  // A script can't write a file name into such a field, so the chosen file survives only if the
  // field or its files are carried over.
  await userEvent.upload(labelled('File N-1'), new File(['x'], 'lamp.png'));
  await userEvent.selectOptions(labelled('Towns N-1'), ['Agra', 'Pune']);
  // Takes away the choice that came with the template. Drawing the row afresh from the template
  // would bring Agra back.
  await userEvent.selectOptions(labelled('Towns N-2'), []);
  await userEvent.fill(labelled('Note N-2'), 'Two');
  tap('[id$=V1_MINE_MORE_BTN]');
  await shows('N-1', 'N-2', 'N-3', 'N-4');
  // The new rows show what the template gives: an empty note, no file and Agra.
  const untouched = ['', undefined, 'Agra'];
  expect(entered()).toEqual([
    ['', 'lamp.png', 'Agra', 'Pune'],
    ['Two', undefined],
    untouched,
    untouched,
  ]);
});

it("a script's own type of list is a table that grows", async () => {
  await answerData(page(1), page(3));
  // The type of the metadata doesn't know this value, hence the cast.
  open({ FLD_VIEW_TYPE: 'OWN' as never });
  await shows('N-1', 'N-2');
  tap('[id$=V1_MINE_MORE_BTN]');
  await shows('N-1', 'N-2', 'N-3', 'N-4');
});

/**
 * Gives undefined where the page has no button, and the optional call in the tests then does
 * nothing.
 */
const pageButton = (number: number) =>
  [...document.querySelectorAll<HTMLElement>('.paginateBut')].find(
    ({ textContent }) => textContent === String(number),
  );

it('the newest page counts, and one that fails is asked for again', async () => {
  usePlainDialogs();
  pageBy('byNumber');
  const failure = { records: [], status: 500 };
  const middle = page(3, 6);
  // The answers in order: page one, page two held back, page three, a failure, and page two twice
  // more.
  await answerData(page(1, 6), { ...middle, held: true }, page(5, 6), failure, middle, middle);
  const { view } = open();
  await shows('N-1', 'N-2');
  expect(texts('.paginateBut')).toEqual(['1', '2', '3']);
  expect(find('[id$=V1_MINE_PREV_BTN]').disabled).toBe(true);
  pageButton(2)?.click();
  // Waits until the request for page two is out, so that the next tap really overtakes it.
  await expect.poll(starts).toHaveLength(2);
  pageButton(3)?.click();
  await shows('N-5', 'N-6');
  // The answer for page two arrives after page three is drawn and must not replace N-5 and N-6.
  await commands.releaseAnswers('/records');
  expect(find('[id$=V1_MINE_NEXT_BTN]').disabled).toBe(true);
  tap('[id$=V1_MINE_PREV_BTN]');
  await expect.poll(() => find('.vq-dialog')).not.toBeNull();
  tap('.vq-dialog button');
  // After the failure the rows of page three stay, so the same button can ask for page two again.
  expect(numbers()).toEqual(['N-5', 'N-6']);
  tap('[id$=V1_MINE_PREV_BTN]');
  await shows('N-3', 'N-4');
  expect(texts('.current')).toEqual(['2']);
  const { drawing } = view as { drawing?: { createStore(list: unknown): void } };
  // Creating the store anew asks for the page that is shown, not for the first.
  drawing?.createStore(drawing);
  // The first page, the overtaken one, the third, the failure, the second try and the new store,
  // in this order.
  await expect.poll(starts).toEqual(['0', '2', '4', '2', '2', '2']);
});

it.each([
  ['left to right', 'swipeleft', 'swiperight'],
  ['right to left', 'swiperight', 'swipeleft'],
])('from %s, a %s turns one page, and none beyond the last', async (direction, next, previous) => {
  preferences.setLangDirectionRTL(direction === 'right to left');
  // The direction is a setting that all tests share, so it is put back even if this one fails.
  onTestFinished(() => preferences.setLangDirectionRTL(false));
  pageBy('bySwipe');
  await answerData(page(1, 4), page(3, 4));
  open();
  await shows('N-1', 'N-2');
  const swipe = (type: string) =>
    find('tbody td').dispatchEvent(new CustomEvent(type, { bubbles: true }));
  // There is no page before the first, so this swipe must send nothing. The swipe at the end of
  // the test does the same beyond the last page, which leaves two requests.
  swipe(previous);
  swipe(next);
  await shows('N-3', 'N-4');
  swipe(next);
  expect(await starts()).toEqual(['0', '2']);
  // Four records at two a page make two bullets, and the last one stands for the page shown.
  expect(texts('.swipe-bullets')).toHaveLength(2);
  expect(find('.swipe-bullets:last-child').ariaCurrent).toBe('page');
});

/**
 * The index counts from 0, so box(2) belongs to N-3.
 */
const box = (index: number) => `tr[data-row-index="${index}"] .selTypeTDCoumn input`;

it('one row at most is selected, or all with one tap, which the form hears once', async () => {
  await answerData({ records: records(1, 3) });
  const single = open({ FLD_SELECTION_TYPE: 'ROW_SINGLE' }).view;
  await shows('N-1', 'N-2', 'N-3');
  expect(find('thead input')).toBeNull();
  tap(box(0));
  // Ticking the third row takes the tick from the first, so one record is left in the selection.
  tap(box(2));
  expect(single.getSelectedData()).toMatchObject([{ NO: 'N-3' }]);
  expect(document.querySelectorAll('tbody :checked')).toHaveLength(1);

  const fm = { selectWidgetRowData: vi.fn() };
  // The form is expected to hear the id of wpConfig where both are given. A later test gives
  // config alone and expects that one.
  const scope = { fm, config: { itemId: 'F1' }, wpConfig: { itemId: 'F2' } };
  const { view } = open({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' }, { scope });
  await shows('N-1', 'N-2', 'N-3');
  tap(box(1));
  // One row is ticked already and the head adds the other two, yet the form gets a single call
  // with all three records.
  tap('thead input');
  expect(view.getSelectedData()).toHaveLength(3);
  expect(fm.selectWidgetRowData).toHaveBeenCalledExactlyOnceWith(view.getSelectedData(), 'F2');
  // One row without a tick is enough to clear the box in the head.
  tap(box(1));
  expect(find('thead input').checked).toBe(false);
});

it('a lookup takes the record of the row, box or details that are tapped, also after more records', async () => {
  const picked = handle(VWEC.SELECTION_CHANGE);
  await answerData(page(1, 4), page(3, 4));
  const md = { FLD_SELECTION_TYPE_LOOKUP: 'ROW_SINGLE' } as const;
  const { view } = open(md, { isLookup: true });
  await shows('N-1', 'N-2');
  // Drawing the list takes the lookup's setting out of the metadata.
  expect(view.md).not.toHaveProperty('FLD_SELECTION_TYPE_LOOKUP');
  tap('[id$=_MORE_BTN]');
  await shows('N-1', 'N-2', 'N-3', 'N-4');
  // Picks by a box, by a cell and by the details in turn, on rows from both pages. The order
  // explains the records expected below: N-4, N-2, N-3.
  tap(box(3));
  tap('tr[data-row-index="1"] .column_CITY');
  // A tap on a row of a lookup picks its record and doesn't open the details; the toggle does
  // that.
  expect(find('.row-details')).toBeNull();
  tap('tr[data-row-index="2"] .row-toggle');
  tap('.row-details dt');
  expect(picked.mock.calls).toMatchObject([[{ NO: 'N-4' }], [{ NO: 'N-2' }], [{ NO: 'N-3' }]]);
  // A pick is reported through the event and leaves no selection behind.
  expect(view.getSelectedData()).toEqual([]);
});

it('a lookup that is loaded anew still lets the user pick', async () => {
  const picked = handle(VWEC.SELECTION_CHANGE);
  await answerData(page(1, 2));
  // The first drawing has removed the lookup's setting from the metadata.
  open({}, { isLookup: true });
  await shows('N-1', 'N-2');
  tap(box(1));
  expect(picked).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ NO: 'N-2' }));
});

it('"all" selects the rows that the quick search has left, and no hidden one', async () => {
  await answerData({ records: records(1, 3) });
  const { view } = open({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows('N-1', 'N-2', 'N-3');
  view.filterByColumn();
  // The search ignores case: "n-2" finds N-2 and hides the other two rows.
  await userEvent.fill(find('.tblFilter input'), 'n-2');
  tap('thead input');
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-2' }]);
  expect(find('thead input').checked).toBe(true);
  await userEvent.clear(find('.tblFilter input'));
  // With the search gone three rows are visible and one is ticked, so the head no longer stands
  // for all.
  expect(find('thead input').checked).toBe(false);
});

it('a page whose records have gone since leads back to the first', async () => {
  pageBy('byNumber');
  await answerData(page(1, 4), { records: [], total: 0 }, page(1, 2));
  open();
  await shows('N-1', 'N-2');
  pageButton(2)?.click();
  // Offset "2" brings no records and a total of 0, so the list asks for offset "0" by itself,
  // without a tap.
  await expect.poll(starts).toEqual(['0', '2', '0']);
  await shows('N-1', 'N-2');
});

it('business code and the form hear of taps and changes in rows', async () => {
  // The button reports taps on a cell, the checkbox a change of value. It starts ticked, so the
  // click takes its value away.
  const FLD_COL_TEMPLATE = `<button data-single-click="true" data-column-id="CITY">{{tplData}}</button>
    <input type="checkbox" data-input="true" data-column-id="CITY" value="Yes" checked>`;
  const heard: unknown[] = [];
  // Puts a label before the arguments, so one array shows who heard what and in which order.
  const hear =
    (event: string) =>
    (...given: unknown[]) =>
      heard.push([event, ...given]);
  for (const event of [VWEC.ROW_CLICK, VWEC.CELL_CLICK, VWEC.CELL_DATA_CHANGE]) {
    handle(event, hear(event));
  }
  const fm = { rowClickHandler: hear('row'), cellClickHandler: hear('cell') };
  await answerData({ records: records(1) });
  const FLD_COLUMN_LIST = columns.with(1, column('CITY', { FLD_COL_TEMPLATE }));
  open({ FLD_COLUMN_LIST }, { scope: { fm, config: { itemId: 'F1' } } });
  await expect.poll(() => texts('tbody button[data-single-click]')).toHaveLength(2);
  tap('tr[data-row-index="1"] button[data-single-click]');
  await userEvent.click(find('tr[data-row-index="1"] [data-input]'));
  const record = expect.objectContaining({ NO: 'N-2' });
  // For each tap the event comes before the form's handler, which gets the same arguments after
  // its item id. The row is reported before the cell. The click on the checkbox adds a change from
  // "Yes" to an empty value, but no tap on the row.
  expect(heard).toEqual([
    [VWEC.ROW_CLICK, 1, record],
    ['row', 'F1', 1, record],
    [VWEC.CELL_CLICK, 'CITY', 'Pune', record],
    ['cell', 'F1', 'CITY', 'Pune', record],
    [VWEC.CELL_DATA_CHANGE, record, 'CITY', '', 'Yes'],
  ]);
});

it('a field that the user has emptied has no value, whatever it came with', async () => {
  const FLD_COL_TEMPLATE = `<textarea data-input="true" data-column-id="CITY">{{tplData}}</textarea>
    <select data-input="true" data-column-id="NO"><option value="">None</option><option selected>A</option></select>`;
  const changed = handle(VWEC.CELL_DATA_CHANGE);
  await answerData({ records: records(1, 1) });
  open({ FLD_COLUMN_LIST: columns.with(1, column('CITY', { FLD_COL_TEMPLATE })) });
  await expect.poll(() => find('textarea')).not.toBeNull();
  await userEvent.clear(find('textarea'));
  // Moving the focus ends the editing of the textarea, as when a user goes on to the next field.
  find('select').focus();
  await userEvent.selectOptions(find('select'), '');
  const record = expect.objectContaining({ NO: 'N-1' });
  // The third argument is the new value and the fourth the old one. An emptied field must report
  // an empty text and not fall back to "Pune" or "A", with which it was drawn.
  expect(changed.mock.calls).toEqual([
    [record, 'CITY', '', 'Pune'],
    [record, 'NO', '', 'A'],
  ]);
});

it('business code gets all that the user has chosen in a list of several', async () => {
  const FLD_COL_TEMPLATE = `<select multiple data-input="true" data-column-id="CITY">
    <option selected>Agra</option><option>Kochi</option><option>Pune</option></select>`;
  const changed = handle(VWEC.CELL_DATA_CHANGE);
  await answerData({ records: records(1, 1) });
  open({ FLD_COLUMN_LIST: columns.with(1, column('CITY', { FLD_COL_TEMPLATE })) });
  await expect.poll(() => find('select')).not.toBeNull();
  find('select').focus();
  await userEvent.selectOptions(find('select'), ['Agra', 'Pune']);
  // For a field with several choices both the new and the old value are arrays, even where one
  // choice was made.
  expect(changed.mock.lastCall?.slice(1)).toEqual(['CITY', ['Agra', 'Pune'], ['Agra']]);
});

/** Takes the requests for menus. */
function hearMenus() {
  // The mock takes the place of the shared renderer, so a test can see which menus are asked for
  // without drawing any.
  const getContextMenu = vi.fn();
  const earlier = vq.contextMenuRenderer;
  vq.contextMenuRenderer = { getContextMenu };
  // Both values are global. They are put back after the test, whether it passes or fails, so that
  // the next one starts with long presses opening menus.
  onTestFinished(() => {
    vq.contextMenuRenderer = earlier;
    globalThis.appsLoadVia = 'press';
  });
  return getContextMenu;
}

const secondRow = 'tr[data-row-index="1"] .column_CITY';

it.each([
  ['where all columns fit', columns.slice(0, 2), [secondRow]],
  ['on its details', columns, [secondRow, '.row-details dd']],
])('a tap opens the menu of a record %s', async (_, FLD_COLUMN_LIST, taps) => {
  const getContextMenu = hearMenus();
  await answerData({ records: records(1) });
  open({ FLD_COLUMN_LIST });
  await shows('N-1', 'N-2');
  // With two columns the row has no details, and the first tap asks for the menu. With all four,
  // that tap opens the details and the second one, on the details, asks for it. Either way there
  // is one call.
  for (const selector of taps) tap(selector);
  const record = expect.objectContaining({ NO: 'N-2' });
  const place = { widgetId: 'W1' };
  expect(getContextMenu.mock.calls).toEqual([['V1_MINE', record, expect.anything(), place]]);
  // A tap leaves the row without the highlight that a long press gives it.
  expect(find('.highlightColor')).toBeNull();
});

it('a long press opens the menu of the record, unless another gesture does', async () => {
  const pressed = handle(VWEC.CONTEXT_CLICK);
  const getContextMenu = hearMenus();
  await answerData({ records: records(1) });
  open();
  await shows('N-1', 'N-2');
  const press = () => {
    // The event can be cancelled, so the return value tells whether the list has taken the gesture
    // for itself.
    const event = new CustomEvent('longpress', { bubbles: true, cancelable: true });
    find('tr[data-row-index="1"] .column_CITY').dispatchEvent(event);
    return event.defaultPrevented;
  };
  const record = expect.objectContaining({ NO: 'N-2' });
  tap('tr[data-row-index="0"] .column_CITY');
  // The tap opens the details of the other row, which the long press must then close.
  expect(texts('dt')).toEqual(['AMT', 'DUE']);
  expect(press()).toBe(true);
  expect(texts('dt')).toEqual([]);
  // The arguments are the class of the cell, its text, the record and the index of the row.
  expect(pressed).toHaveBeenCalledWith('column_CITY', 'Pune', record, 1);
  const place = { widgetId: 'W1' };
  expect(getContextMenu.mock.calls).toEqual([['V1_MINE', record, expect.anything(), place]]);
  expect(find('.highlightColor').dataset.rowIndex).toBe('1');
  // Another gesture now opens menus: business code still hears the press, a second time, but the
  // menu is not asked for again.
  globalThis.appsLoadVia = 'tap';
  press();
  expect(pressed).toHaveBeenCalledTimes(2);
  expect(getContextMenu).toHaveBeenCalledOnce();
});

it('the user filters by one column, from the first page, until another filter can be read', async () => {
  pageBy('byNumber');
  await answerData(page(1, 4), page(3, 4));
  const { view } = open();
  view.createColumnFilter();
  await shows('N-1', 'N-2');
  pageButton(2)?.click();
  await shows('N-3', 'N-4');
  tap('[data-item-id="columnFilter"]');
  // The panel starts with AMT, the first column that can be filtered, so no column needs to be
  // chosen.
  tap('.floatFilterCon [value="Greater"]');
  await userEvent.fill(find('.filteInputDiv #AMT'), '9000');
  // New answers also start a new list of requests, so the check at the end sees just the three
  // sent from here on.
  await answerData(page(1, 4), page(3, 4), page(1, 4));
  tap('[data-item-id="columnFilterApply"]');
  // The filter was applied on page two, yet the list goes back to offset "0", since the filtered
  // records have pages of their own.
  await shows('N-1', 'N-2');
  pageButton(2)?.click();
  await shows('N-3', 'N-4');
  tap('[data-item-id="columnFilter"]');
  // This can't be read as an amount, so applying it sends nothing, and the filter for 9000 stays
  // in force for the next page.
  await userEvent.fill(find('.filteInputDiv #AMT'), 'abc');
  tap('[data-item-id="columnFilterApply"]');
  pageButton(1)?.click();
  await shows('N-1', 'N-2');
  const filter = { FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>', FILTER1_VALUE_TXT: '9000' };
  const common = { ...filter, IS_FILTER_FORM: 'true', COLUMN_COUNT: '1' };
  const { drawing } = view;
  // The filter's fields are added to the parameters that the caller passes, which are kept.
  expect(drawing?.attachFilterParams?.({ MINE: 'Y' })).toMatchObject({ ...filter, MINE: 'Y' });
  expect(await requestsSent()).toMatchObject([
    { ...common, start: '0' },
    { ...common, start: '2' },
    { ...common, start: '0' },
  ]);
});

it('the funnel tells of a filter that leaves nothing, and its panel clears it', async () => {
  await answerData(page(1, 2), { records: [] }, page(1, 2));
  const { view } = open();
  view.createColumnFilter();
  await shows('N-1', 'N-2');
  const funnel = find('[data-item-id="columnFilter"]');
  expect(funnel.ariaPressed).toBe('false');
  funnel.click();
  tap('.filter-column');
  // The last entry of the menu is DUE, whose conditions include the previous month. That one needs
  // no value, so it is applied without typing.
  tap('#ColumMenupopupDiv_W1 > :last-child');
  tap('.dateFilterCon [value="prevmonth"]');
  tap('[data-item-id="columnFilterApply"]');
  await expect.poll(() => texts('tbody tr')).toEqual(['No payments']);
  // The list is empty, but the funnel stays on the page and shows the filter as the reason.
  expect(funnel.ariaPressed).toBe('true');
  funnel.click();
  tap('[data-item-id="columnFilterClear"]');
  await shows('N-1', 'N-2');
  expect(funnel.ariaPressed).toBe('false');
  // The request after clearing has no fields of a filter at all, not just an empty value.
  expect((await requestsSent()).at(-1)).not.toHaveProperty('FILTER1_FIELD');
});

it('business code that asks for the quick search after each load gets one', async () => {
  await answerData(page(1));
  const { view } = open();
  await shows('N-1', 'N-2');
  view.filterByColumn();
  // The second call must find the search row of the first and add no other.
  view.filterByColumn();
  expect(document.querySelectorAll('.tblFilter')).toHaveLength(1);
});

it('a date that nobody can read is marked, stays, and sends nothing', async () => {
  await answerData(page(1, 4));
  const { view } = open();
  view.createColumnFilter();
  await shows('N-1', 'N-2');
  tap('[data-item-id="columnFilter"]');
  const menu = find('#ColumMenupopupDiv_W1');
  tap('.filter-column');
  expect(menu.hidden).toBe(false);
  tap('#ColumMenupopupDiv_W1 > :last-child');
  expect(menu.hidden).toBe(true);
  // Choosing a date column selects its first condition, so the panel is never without one.
  expect(find('.dateFilterCon :checked').value).toBe('before');
  tap('.dateFilterCon [value="between"]');
  // A range needs two dates, so both inputs show. The switch to "on" below hides the second again.
  expect(document.querySelectorAll('.filteInputDiv > :not([hidden])')).toHaveLength(2);
  tap('.dateFilterCon [value="on"]');
  await userEvent.fill(find('.filteInputDiv #DUE'), 'abc');
  tap('[data-item-id="columnFilterApply"]');
  expect(find('.filteInputDiv #DUE').ariaInvalid).toBe('true');
  expect(texts('.filter-fault')).toEqual(['Enter a valid date.']);
  expect(find('.filteInputDiv #DUE').value).toBe('abc');
  // The one request is that of the first load.
  expect(await requestsSent()).toHaveLength(1);
});

it.each([
  [{ Type_TabPanel: true }, 'onlyTab'],
  [{ Type_TabPanel: true, Type_Accordion: true }, 'onlyAccordion'],
])('%j gives the tabs around the list the look %s', async (settings, look) => {
  await answerData(page(1));
  handle(VWEC.VQAPPBEFOREINITIALIZE, function (this: object) {
    Object.assign(this, settings);
  });
  // This element is not put into the document, so the test looks at it directly and not through
  // the selectors.
  const tabs = document.createElement('div');
  // Both looks are present at the start, so the test shows that the wrong one is taken away. With
  // both settings on, the accordion wins.
  tabs.innerHTML = '<div class="defineLayout-TAB onlyTab onlyAccordion"><p></p></div>';
  open({}, { appendTO: tabs.querySelector('p') as Element });
  expect(tabs.firstElementChild?.className).toBe(`defineLayout-TAB ${look}`);
  // The request would otherwise get an answer of the next test.
  await expect.poll(starts).toHaveLength(1);
});

it('properties stand below each other, also those of later pages', async () => {
  pageBy('byNumber');
  // A record of a property sheet holds a value alone and gets its name from the column at the same
  // place. The four columns thus fill two pages of two.
  const values = (...all: string[]) => ({ records: all.map((VALUE) => ({ VALUE })), total: 4 });
  await answerData(values('N-1', 'Pune'), values('1000', '05/06/2026'));
  open({ FLD_VIEW_TYPE: 'PROPERTY' });
  const rows = () => texts('tbody tr');
  await expect.poll(rows).toEqual(['NON-1', 'CITYPune']);
  expect(texts('thead th')).toEqual(['PARTICULARS', 'VALUE']);
  pageButton(2)?.click();
  // The second page goes on with the third column and its type: 1000 is shown as an amount, with
  // separator and decimals.
  await expect.poll(rows).toEqual(['AMT1,000.00', 'DUE05/06/2026']);
});

it('a property sheet opens all its details when business code wants them', async () => {
  handle(VWEC.VQAPPBEFOREINITIALIZE, function (this: object) {
    // Set before the view starts, because the first drawing already has to know it.
    Object.assign(this, { defaultColumns: 'ALL' });
  });
  await answerData({ records: [{ VALUE: 'N-1' }, { VALUE: 'Pune' }] });
  // CITY is marked as hidden but must appear among the opened details, with its value in a row
  // below its name.
  const FLD_COLUMN_LIST = columns.with(1, column('CITY', { FLD_HIDDEN_IND: 'Y' }));
  open({ FLD_VIEW_TYPE: 'PROPERTY', FLD_COLUMN_LIST });
  await expect
    .poll(() => texts('.showAllcol > tr'))
    .toEqual(['NO', 'VALUEN-1', 'CITY', 'VALUEPune']);
});

it('leaves nothing behind, and late records draw nothing', async () => {
  await answerData({ ...page(1), held: true });
  const { view, host } = open();
  // The filter's button and panel don't stand inside the table, so they have to be removed
  // separately when the view goes.
  view.createColumnFilter();
  await expect.poll(starts).toEqual(['0']);
  view.destroy();
  // The answer arrives when the view is gone. The host must stay empty, with no rows drawn into
  // it.
  await commands.releaseAnswers('/records');
  expect(host.childElementCount).toBe(0);
});
