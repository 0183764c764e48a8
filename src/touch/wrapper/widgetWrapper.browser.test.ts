/*
 * Drives the operations of a widget through a workspace opened in the browser, and reads the
 * outcome from the page, the log or the requests sent. Before each test the fixture is prepared
 * and the log is redirected into `logged`; openWidget then supplies the records, opens W1 and
 * waits for its rows before it hands over the operations. Many tests call these detached from
 * their object, so what the registry returns must keep its receiver. The nameless import of the
 * wrapper is needed, since loading that module registers the class.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import '#kit/styles/styles';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import '../lists/list';
import '../lists/view/listTable';
import type { ListTable } from '../lists/view/listTable';
import { answerData, handle, requestsSent } from '../views/viewFixture';
import '../views/group/group';
import type { MultiView } from '../widgets/multiView/multiView';
import { widgetListener } from '../widgets/tools/widgetListener';
import {
  answer,
  emptyWidget,
  entry,
  find,
  layout,
  open,
  prepare,
  records,
  textsOf,
} from '../widgets/widgetFixture';
import './widgetWrapper';

const column = (FLD_COLUMN_ID: string, fields: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_VISIBLE_IND: 'Y',
  FLD_CHANNEL_ID: 'A',
  ...fields,
});

/**
 * As numbers the amounts run 90, 300, 1000, but as text 1000 would come first, so a sort that
 * ignores the float type of AMT gives a wrong order. Two records share a city, which makes two
 * groups by CITY.
 */
const payments = [
  { NO: 'P-1', CITY: 'Pune', AMT: '300' },
  { NO: 'P-2', CITY: 'Pune', AMT: '90' },
  { NO: 'P-3', CITY: 'Agra', AMT: '1000' },
];

const FLD_COLUMN_LIST = [column('NO'), column('CITY'), column('AMT', { FLD_DATA_TYPE: 'float' })];

/** Opens a workspace with the widget W1, and returns the operations on it. */
async function openWidget(view: ViewMetadata = {}) {
  // The fields of `view` come last, so a test can replace the type or the columns as well as add
  // fields.
  const VIEW_MD: ViewMetadata = { FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST, VIEW_ID: 'V1', ...view };
  records.W1 = { VIEW_MD };
  await answerData({ records: payments });
  open(layout('L1', 'STACK', [entry('W1')]), layout('L2', 'STACK', []));
  answer();
  // Rows appear some time after the answer. Without this wait a test would call its operations on
  // a view that has nothing to select, sort or hide.
  await expect.poll(() => textsOf('[data-row-index]').length).toBeGreaterThanOrEqual(3);
  const widget = widgets.getWidget('W1');
  if (!widget) throw new Error('The widget is not known.');
  return widget as unknown as Record<string, (...given: unknown[]) => unknown>;
}

/**
 * Gives the NO of each row whose selection cell holds a checked box. The class name must stay
 * spelt as it is on the page.
 */
const ticked = () => textsOf('tr:has(.selTypeTDCoumn :checked) .column_NO');
const numbers = () => textsOf('tbody .column_NO');

let logged: unknown[];

// The spies keep the first argument of a log call and drop the rest, so tests compare texts and
// not the data logged with them. Entries pile up within a test, even across a second prepare().
beforeEach(() => {
  prepare();
  logged = [];
  vi.spyOn(LOGGER, 'info').mockImplementation((text) => logged.push(text));
  vi.spyOn(LOGGER, 'error').mockImplementation((text) => logged.push(text));
});

it('selects rows: one, several or none, as the view allows', async () => {
  const single = await openWidget({ FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  single.setSelectedRows?.('0');
  expect(ticked()).toEqual(['P-1']);
  // In a single selection the first entry counts: [2, 1] ticks row 2, which is P-3, in place of
  // P-1, and the surplus is logged.
  single.setSelectedRows?.([2, 1]);
  expect(ticked()).toEqual(['P-3']);
  expect(single.getSelectedRows?.()).toMatchObject([{ NO: 'P-3' }]);
  expect(logged).toContain(
    'Selection type is ROW_SINGLE for this view.Only one row can be selected.',
  );

  prepare();
  const several = await openWidget({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  // An index may be text, and 7 belongs to no row, so it adds nothing and does not stop the
  // others.
  several.setSelectedRows?.([0, '2', 7]);
  expect(ticked()).toEqual(['P-1', 'P-3']);
  expect(several.getRecordsCount?.()).toBe(3);

  prepare();
  (await openWidget()).setSelectedRows?.([0]);
  expect(logged).toContain('Selection type is NULL for this View - No rows can be selected');
});

it('sorts the rows shown, and refuses without a column', async () => {
  const { sort } = await openWidget();
  // Descending by number gives 1000, 300, 90. Compared as text, 90 would lead and P-2 would come
  // first.
  sort?.({ sortBy: 'AMT', sortOrder: 'desc' });
  expect(numbers()).toEqual(['P-3', 'P-1', 'P-2']);
  sort?.({ sortBy: 'AMT' });
  expect(numbers()).toEqual(['P-2', 'P-1', 'P-3']);
  expect(sort?.({ sortType: 'row' })).toBeNull();
  expect(logged).toContain('Invalid input parameter.');
});

it('opens one row at a time, or folds the whole widget', async () => {
  const { expand, collapse } = await openWidget();
  // Opening row 1 closes row 0, so the one amount left in the details is the 90 of P-2. Folding
  // row 0 afterwards changes nothing, because it is closed already.
  expand?.(0);
  expand?.(1);
  expect(textsOf('.row-details dd')).toEqual(['90.00']);
  collapse?.(0);
  collapse?.(1);
  expect(textsOf('.row-details')).toEqual([]);
  collapse?.();
  const isShown = () => find('.widget-content').checkVisibility();
  // Polled, because the content may stay visible for a moment after the call.
  await expect.poll(isShown).toBe(false);
  expand?.();
  expect(isShown()).toBe(true);
});

it('shows and hides columns, rows and parts', async () => {
  const { show, hide, expand } = await openWidget();
  expand?.(0);
  // The open row repeats the amount in its details, and hiding the column has to reach that copy
  // too.
  hide?.('COLUMN-ID', 'AMT');
  expect(find('.row-details dd').checkVisibility()).toBe(false);
  show?.('COLUMN-ID', 'AMT');
  const isShown = (selector: string) => find(selector).checkVisibility();
  hide?.('column-id', 'CITY');
  expect([isShown('.CITY-thead'), isShown('.column_CITY')]).toEqual([false, false]);
  // Index 1 is CITY, counted from zero among the visible columns. What was hidden by id can thus
  // be shown again by index.
  show?.('COLUMN-INDEX', 1);
  expect([isShown('.CITY-thead'), isShown('.column_CITY')]).toEqual([true, true]);
  for (const [part, selector] of [
    ['HEADER', '#W1_HEADER'],
    ['', '#W1'],
  ]) {
    hide?.(part);
    expect(isShown(String(selector))).toBe(false);
    show?.(part);
    expect(isShown(String(selector))).toBe(true);
  }
  hide?.('ROW-INDEX', 0);
  expect(isShown('tr[data-row-index="0"]')).toBe(false);
  // Without a value the row index is not a number and matches no row, so row 0 stays hidden
  // instead of being taken as the default.
  show?.('ROW-INDEX');
  expect(isShown('tr[data-row-index="0"]')).toBe(false);
  // Help can be shown but not hidden, so here it counts as an unknown part.
  hide?.('HELP');
  expect(logged).toContain('Invalid / unsupported option: "HELP"');
});

const cell = { rowIndex: 1, columnIndex: 1 };

// The last entry is the number of elements that must carry the classes, which for a column is its
// three cells. Row 9 does not exist and adds nothing to the count.
it.each([
  ['ROW', { rowIndex: [0, 9] }, 'tr[data-row-index="0"]', 1],
  ['ROW', { rowIndex: '0' }, 'tr[data-row-index="0"]', 1],
  ['COLUMN', { columnId: ['CITY'] }, '.column_CITY', 3],
  ['COLUMN', { columnIndex: 0 }, '.column_NO', 3],
  ['CELL', { cells: [cell, { ...cell, rowIndex: 9 }] }, '[data-row-index="1"] .column_CITY', 1],
])('a %s gets the classes %j and loses them', async (selector, request, wanted, count) => {
  const { setStyle, removeStyle, getStyle } = await openWidget();
  setStyle?.({ selector, ...request, className: 'late, dear', delimiter: ',' });
  // The first count covers the whole page and the second the wanted elements, so together they
  // show that nothing else was styled.
  expect(document.querySelectorAll('.late.dear')).toHaveLength(count);
  expect(document.querySelectorAll(`${wanted}.late`)).toHaveLength(count);
  // One text is expected even for a column of three cells, since getStyle reads the first cell of
  // a column.
  expect(getStyle?.({ selector, ...request })).toEqual([expect.stringContaining('late dear')]);
  removeStyle?.({ selector, ...request, className: 'late' });
  expect(document.querySelectorAll('.late')).toHaveLength(0);
  expect(document.querySelectorAll('.dear')).toHaveLength(count);
  expect(getStyle?.({})).toBeNull();
});

it('shows the tools side by side or in a menu, also while the widget is folded', async () => {
  const { showToolsAs, collapse } = await openWidget({ FLD_TOOLS_LIST: 'help,collapse' });
  // Reads the first class of each icon, which tells the tools apart.
  const icons = () =>
    [...document.querySelectorAll('#W1_HEADER button span')].map(({ classList }) => classList[0]);
  showToolsAs?.('toolsbar');
  expect(icons()).toEqual(['mobi-help', 'mobi-collapse']);
  showToolsAs?.();
  expect(find('#W1_HEADER button').ariaLabel).toMatch(/^More/);
  collapse?.();
  showToolsAs?.('TOOLSBAR');
  // Folding has swapped the collapse tool for expand, and the bar must be drawn with the tool that
  // applies now.
  expect(icons()).toEqual(['mobi-help', 'mobi-expand']);
});

it('a grouped list knows its columns by their index', async () => {
  const group: ViewMetadata = { FLD_VIEW_TYPE: 'GROUP', FLD_GROUPING_COLUMNS: ['CITY'] };
  const { setStyle, hide, getRecordsCount } = await openWidget(group);
  expect(getRecordsCount?.()).toBe(3);
  // Row 2 is P-3, and its second line holds the amount 1000.
  setStyle?.({ selector: 'CELL', className: 'dear', cells: [{ rowIndex: 2, columnIndex: 1 }] });
  expect(textsOf('.dear')).toEqual([expect.stringContaining('1,000.00')]);
  // The id has no effect in a grouped list, whose lines are found by position. Index 0 then hides
  // the first line in each of the three rows.
  hide?.('COLUMN-ID', 'CITY');
  expect(textsOf('li > div[style*="none"]')).toEqual([]);
  hide?.('COLUMN-INDEX', 0);
  expect(textsOf('li > div[style*="none"]')).toHaveLength(3);
});

it('business code filters the records, and the filter stays when the widget is refreshed', async () => {
  const { applyFilter, refresh } = await openWidget();
  const filter = { columnId: 'CITY', filterType: 'string', filterCondition: 'contains' };
  const filters = async () =>
    (await requestsSent()).map(({ FILTER1_VALUE_TXT, FILTER2_VALUE_TXT, COLUMN_COUNT }) =>
      [FILTER1_VALUE_TXT, FILTER2_VALUE_TXT, COLUMN_COUNT].filter(Boolean),
    );
  applyFilter?.([{ ...filter, value: 'Agra' }]);
  const amount = { columnId: 'AMT', filterType: 'amount', filterCondition: 'greater' };
  applyFilter?.([{ ...amount, value: '100' }]);
  // "much" is no amount, so this call is refused: it sends no request and leaves the stored
  // filters alone.
  applyFilter?.([{ ...amount, value: 'much' }]);
  refresh?.();
  const both = ['Agra', '100', '2'];
  // The four requests are the opening, the first filter, both filters together, and the refresh.
  // The second call adds to the first filter instead of replacing it.
  await expect.poll(filters).toEqual([[], ['Agra', '1'], both, both]);
  expect(logged).toEqual(expect.arrayContaining(['Invalid input parameter.']));
});

it.each(['LIST', 'GROUP'] as const)('business code changes the records of a %s', async (type) => {
  const group: ViewMetadata = { FLD_VIEW_TYPE: type, FLD_GROUPING_COLUMNS: ['CITY'] };
  const { updateStoreData } = await openWidget(group);
  const told = vi.fn();
  const callbackObject = { success: told };
  updateStoreData?.([{ NO: 'P-4', CITY: 'Goa', AMT: '7' }], { operation: 'ADD', callbackObject });
  await expect.poll(() => textsOf('[data-row-index]')).toHaveLength(4);
  // The added record comes last in both types; in the grouped list Goa is a new group.
  expect(textsOf('[data-row-index]').at(-1)).toContain('P-4');
  expect(told).toHaveBeenCalledOnce();
});

it('a view without records ignores filters and changes, and logs them', async () => {
  emptyWidget('W1');
  open(layout('L1', 'STACK', [entry('W1')]));
  answer();
  const widget = widgets.getWidget('W1');
  widget?.applyFilter([{ columnId: 'NO' }]);
  widget?.updateStoreData([{ NO: 'P-4' }]);
  const text = 'This API is Not Yet Implemented for this view : EMPTY';
  // One entry comes from applyFilter, which goes by the view type, and one from updateStoreData,
  // which finds no store.
  expect(logged.filter((one) => one === text)).toHaveLength(2);
});

it('exports to the formats that the server knows', async () => {
  const { exportData } = await openWidget();
  const pdf = vi.fn();
  Object.assign(widgetListener, { pdfHandler: pdf });
  onTestFinished(() => {
    Reflect.deleteProperty(widgetListener, 'pdfHandler');
  });
  exportData?.();
  expect(pdf).toHaveBeenCalledOnce();
  exportData?.('rtf');
  exportData?.('doc');
  // "rtf" is a known format without an export, whereas "doc" is not known at all, hence the two
  // messages.
  expect(logged).toContain(' file format: "rtf" is Not yet implemented.');
  expect(logged).toContain('Invalid / unsupported file format: "doc"');
});

it('business code reaches the filter of a list while its table is drawn', async () => {
  // The handler runs while openWidget is still waiting, so the wrapper must already reach the view
  // at that moment.
  handle(VWEC.AFTER_TEMPLATE_LOAD, () => {
    const widget = widgets.getWidget('W1') as unknown as Record<string, () => void>;
    widget.createColumnFilter?.();
  });
  await openWidget({ FLD_COLUMN_LIST: [column('NO', { FLD_FILTER_ENABLE_IND: 'Y' })] });
  expect(find('#W1_HEADER [data-item-id="columnFilter"]').checkVisibility()).toBe(true);
});

it('business code finds the members of a list as they are, and so do the widgets of other layouts', async () => {
  // A plain function is needed, because the event passes the object to change as `this`.
  handle(VWEC.VQAPPBEFOREINITIALIZE, function (this: object) {
    Object.assign(this, { paginationType: 'byNumber' });
  });
  const { refresh } = await openWidget({ FLD_RECORDS_PER_PAGE: '2' });
  const list = widgets.getWidget('W1')?.widgetObject.widgetObject as ListTable & MultiView;
  const first = list.store;
  expect(first?.getAt(0)).toMatchObject({ NO: 'P-1' });
  expect(list.visibleColsArray).toHaveLength(3);
  await answerData({ records: [{ NO: 'P-9' }], total: 3 });
  find('[id$=_NEXT_BTN]').click();
  await expect.poll(numbers).toEqual(['P-9']);
  // Paging replaces the store, so code that keeps the old one would go on reading the first page.
  // With two records per page the second page starts at 2.
  expect(list.store).not.toBe(first);
  expect(list.generateParams()).toMatchObject({ WIDGET_ID: 'W1', start: 2 });
  await answerData({ records: payments, total: 3 });
  refresh?.();
  await expect.poll(numbers).toEqual(['P-1', 'P-2', 'P-3']);
  expect(list.store?.getAt(2)).toMatchObject({ NO: 'P-3' });

  const workspace = workspaceMetadata.getCurrentWorkspace();
  const found = workspace?.getWidgetContainer?.()?.appMVRegistry?.getWidget('W1') as MultiView;
  // The way through the container of the workspace must lead to the same store as the wrapper, not
  // to a copy.
  expect(found.getCurrentViewObj()).toMatchObject({ store: list.store });
});

it('a widget that has left the page refuses everything', async () => {
  const { hide, hideColumn, setSelectedRows, getRecordsCount } = await openWidget();
  // The operations were taken before the removal, as business code may do, and must not throw now.
  // Some refuse with null, others with undefined.
  $('#W1').remove();
  hide?.();
  hideColumn?.('W1', 'NO');
  expect(getRecordsCount?.()).toBeUndefined();
  expect(setSelectedRows?.([1])).toBeNull();
});
