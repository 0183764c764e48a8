/*
 * Opens forms with a widget panel and checks when the panel asks the server for its widget, what
 * it adds to those requests and what it passes on to the form. The modules imported for their
 * effect come first, since the widgets need them to be registered. A hidden panel sends nothing
 * until it is shown, so the tests register handlers or prepare answers while it is hidden and then
 * call setVisibleFields. Requests matching forWidget are counted apart from those matching
 * requestOf, which carry the extra parameters from handlers.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_FUSION_CHART';
import '#modules/MV_ext_CHART';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import type { WidgetPanel } from '#desktop/fields/widgetPanel/widgetPanel';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import { plainList } from '#server/builders/plainList';
import { column } from '#server/builders/widgets';
import { requestOf } from './lists';
import { openItems } from './openItems';

const sales = { widgetId: 'SALES_BY_CITY_APP' };
const bids = plainList('BIDS', [column('NO')], [{ NO: 'B-1' }]);

const forWidget = { INPUT_ACTION: 'GET_WIDGET_MD' };

/** Opens a form with a widget that lists bids. */
async function openBids(properties = {}) {
  // The given properties come last, so a test can override the widgetId as well as add to it.
  const bidsItem = item('BIDS_ITEM', 'WIDGET', { widgetId: 'BIDS', ...properties });
  const opened = await openItems([bidsItem], {}, { widgets: [bids] });
  return { ...opened, panel: opened.component<WidgetPanel>('BIDS_ITEM') };
}

test('a panel that shows at last gets its chart once, and adds to the requests of that', async () => {
  const { manager, market, view } = await openItems([
    item('SALES', 'WIDGET', { ...sales, visibleInd: 'N', resizableInd: 'Y' }),
    item('NAME', 'TEXT'),
  ]);
  manager.registerHandler(VFEC.BEFORE_LOAD, 'SALES', () => ({ BUYER: '7' }));
  expect(await market.requests(forWidget)).toEqual([]);
  // Showing, hiding and showing again without a pause must still lead to one request and one
  // chart.
  for (const isShown of [true, false, true]) manager.setVisibleFields(['SALES'], isShown);
  await market.untilRequested({ ...requestOf(sales.widgetId), BUYER: '7' });
  // Measured at each call, since the chart appears late and is redrawn when its size changes.
  const chart = () => view.querySelector('.vq-chart svg')?.getBoundingClientRect();
  await expect.poll(chart).toBeTruthy();
  manager.setVisibleFields(['SALES'], false);
  manager.setVisibleFields(['SALES'], true);
  expect(await market.requests(forWidget)).toHaveLength(1);
  expect(view.querySelectorAll('.vq-chart')).toHaveLength(1);
  manager.reloadData('SALES');
  // A reload sends the data request a second time, again with what the BEFORE_LOAD handler adds.
  await market.untilRequested({ ...requestOf(sales.widgetId), BUYER: '7' }, 2);

  // The form grows with the element that the user resizes.
  const next = view.querySelector('input') as HTMLElement;
  // The field below the panel serves as the ruler: however far it moves down is how far the panel
  // has grown.
  const [top, height] = [next.getBoundingClientRect().top, chart()?.height ?? 0];
  (page.getByRole('separator').element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  const growth = next.getBoundingClientRect().top - top;
  expect(growth).toBeGreaterThan(0);
  // The chart must gain the same number of pixels as the panel. It follows a little later, hence
  // the polling.
  await expect.poll(() => chart()?.height).toBe(height + growth);
});

// A missing, empty or fractional number of lines leads to the default height of 293 pixels. The
// whole number 7 gives 230.
test.each([
  [undefined, 293],
  ['', 293],
  ['7.5', 293],
  ['7', 230],
])('for %j lines a panel is %i pixels high', async (maxNumLines, height) => {
  const { panel } = await openBids({ maxNumLines });
  await expect.poll(() => panel.items).toHaveLength(1);
  // The widget is two pixels lower than its panel, so 230 leaves 228 for it.
  expect([panel.getHeight(), panel.items[0]?.getHeight()]).toEqual([height, height - 2]);
});

test('after a failure the panel asks again when it next shows, and after its end it gets nothing', async () => {
  const { manager, market, panel } = await openBids({ visibleInd: 'N' });
  const endFault = await market.answer(forWidget, { status: 500 });
  manager.setVisibleFields(['BIDS_ITEM'], true);
  await market.untilAnswered();
  await endFault();
  expect(panel.items).toEqual([]);
  manager.setVisibleFields(['BIDS_ITEM'], false);
  const release = await market.hold(forWidget);
  manager.setVisibleFields(['BIDS_ITEM'], true);
  // The failed first try is not taken for a loaded widget, so showing the panel again sends a
  // second request.
  await market.untilRequested(forWidget, 2);
  // Destroyed while the answer is held: once released, it must neither add a widget nor start a
  // request for the bids.
  manager.wrapper.destroy();
  await release();
  await market.untilAnswered();
  expect([panel.items, await market.requests(requestOf('BIDS'))]).toEqual([[], []]);
});

test('the form hears what the user does in its widget, and knows how to print it', async () => {
  const { manager, market, panel } = await openBids();
  const heard = vi.fn();
  const events = [
    ...[VFEC.WIDGET_CELL_CLICK, VFEC.WIDGET_ROW_CLICK, VFEC.WIDGET_CELL_DATA_CHANGE],
    ...['wuxwidgetcellDblclick', 'wuxwidgetrowDblclick'],
  ];
  for (const event of events) {
    manager.registerHandler(event, 'BIDS_ITEM', (_form, name, _id, ...given) =>
      heard(name, ...given),
    );
  }
  panel.addHandler(() => ({ BUYER: '1', STATE: 'MH' }));
  manager.registerHandler(VFEC.BEFORE_LOAD, 'BIDS_ITEM', () => ({ BUYER: '7' }));
  // Both sources are merged. Where they disagree, BEFORE_LOAD wins, so BUYER is 7 and not 1, while
  // STATE from the panel's own handler stays.
  await market.untilRequested({ ...requestOf('BIDS'), BUYER: '7', STATE: 'MH' });
  const [widget] = panel.items;
  const record = { NO: 'B-1' };
  const changed = [{ data: { NO: 'B-1' } }, { data: { NO: 'B-2' } }];
  widget?.fireEvent('cellclick', 'NO', 'B-1', record, 0);
  widget?.fireEvent('celldblclick', 'NO', 'B-1', record);
  widget?.fireEvent('rowclick', 0, record, 'grid');
  widget?.fireEvent('rowdblclick', 0, record, 'grid');
  widget?.fireEvent('cellDataChangeHandler', 'NO', 'B-1', record, changed);
  // The trailing 0 of the cell click and the word "grid" are dropped and the widget's id is put
  // last. The double click on a row and the data change come without the id.
  expect(heard.mock.calls).toEqual([
    [VFEC.WIDGET_CELL_CLICK, 'NO', 'B-1', record, 'BIDS'],
    ['wuxwidgetcellDblclick', 'NO', 'B-1', record, 'BIDS'],
    [VFEC.WIDGET_ROW_CLICK, 0, record, 'BIDS'],
    ['wuxwidgetrowDblclick', 0, record],
    [VFEC.WIDGET_CELL_DATA_CHANGE, 'NO', 'B-1', record, changed],
  ]);
  // The panel writes the id into the caller's own objects. The comparison above can't show this,
  // since it holds the same array on both sides.
  expect(changed.map(({ data }) => data)).toEqual([
    { NO: 'B-1', widgetId: 'BIDS' },
    { NO: 'B-2', widgetId: 'BIDS' },
  ]);
  await expect
    .poll(() => panel.getScreenViewData())
    .toMatchObject({
      widgetID: 'BIDS',
      exportParams: [{ INPUT_ACTION: 'EXPORT_ACTION', WIDGET_ID: 'BIDS' }],
    });
});

test('business code can put another widget into the panel, which serves that too', async () => {
  const { manager, market, panel } = await openBids({ visibleInd: 'N' });
  manager.registerHandler(VFEC.BEFORE_LOAD, 'BIDS_ITEM', () => ({ BUYER: '7' }));
  // Created for its effect alone: it puts a widget into the panel while that is still hidden.
  new vq.lib.dynamicWidgetFormRenderer({ itemId: 'BIDS', container: panel });
  manager.setVisibleFields(['BIDS_ITEM'], true);
  await market.untilRequested({ ...requestOf('BIDS'), BUYER: '7' });
  // A panel that already has a widget doesn't ask for the one named in its item, yet its
  // BEFORE_LOAD values still reach the new widget's request.
  expect([panel.items.length, await market.requests(forWidget)]).toEqual([1, []]);
});
