/*
 * Drives the wrapper as business code does, through the object that `widgets.getWidget` returns,
 * and checks the page, the requests and the log. The list tests start from `openList`, which
 * answers with two orders and waits until both rows show. The last test builds a container from
 * the fixture instead, because a container has no records of its own.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { $ } from '#kit/document/jquery';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import '../../lists/list/listView';
import '../../views/template/templateView';
import { answerData, requestsSent, showView } from '../../views/shared/viewFixture';
import { WebWidgetApp } from '../app/widgetApp';
import { createHost, describeContainer, describeWidget, prepare, textsOf } from '../widgetFixture';
import './widgetWrapper';

const orders = [
  { NO: 'N-1', CITY: 'Pune', TONS: '10' },
  { NO: 'N-2', CITY: 'Agra', TONS: '20' },
];

const numbers = () => textsOf('tbody [column_id="NO"]');

async function openList(view: ViewMetadata = {}, settings = {}) {
  // NO identifies a record, so the changes sent to the store later find their rows by it.
  await answerData({ records: orders, additionalData: { UNIQUE_COLUMN: 'NO' } });
  const columns = ['NO', 'CITY', 'TONS'].map((FLD_COLUMN_ID) => ({
    FLD_COLUMN_ID,
    FLD_CHANNEL_ID: 'A',
  }));
  showView({ FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: columns, ...view }, settings);
  await expect.poll(numbers).toEqual(['N-1', 'N-2']);
  return widgets.getWidget('W1');
}

it('business code filters a list from its first page', async () => {
  const list = await openList();
  const filter = { columnId: 'CITY', filterType: 'string', filterCondition: 'contains' };
  list?.applyFilter([{ ...filter, value: 'Agra' }]);
  list?.applyFilter([{ ...filter, value: 'Pune' }]);
  // The first request is the list's own load, which the slice below drops; the other two come from
  // the filters.
  await expect.poll(requestsSent).toHaveLength(3);
  // The count stays 1 in the second request because `applyFilter` empties the old filter slots
  // before it writes new ones, so Pune replaces Agra instead of joining it.
  const fields = { FILTER1_FIELD: 'CITY', FILTER1_CONSTRAINT: 'contains', COLUMN_COUNT: '1' };
  expect((await requestsSent()).slice(1)).toEqual([
    expect.objectContaining({ ...fields, FILTER1_VALUE_TXT: 'Agra', start: '0' }),
    expect.objectContaining({ ...fields, FILTER1_VALUE_TXT: 'Pune', start: '0' }),
  ]);
});

it('business code adds, changes and removes the records of a list', async () => {
  const list = await openList();
  const success = vi.fn();
  list?.updateStoreData([{ NO: 'N-3', CITY: 'Goa' }], { operation: 'ADD' });
  // Without an operation the record with the same NO is changed: N-2 moves to Diu and keeps its 20
  // tons.
  list?.updateStoreData([{ NO: 'N-2', CITY: 'Diu' }]);
  list?.updateStoreData([{ NO: 'N-1' }], { operation: 'delete', callbackObject: { success } });
  await expect.poll(() => textsOf('tbody [column_id="CITY"]')).toEqual(['Diu', 'Goa']);
  expect(numbers()).toEqual(['N-2', 'N-3']);
  // The second call has named only some fields.
  expect(textsOf('tbody [column_id="TONS"]')).toEqual(['20', '']);
  expect(success).toHaveBeenCalledOnce();
});

it('business code finds the elements of a list, and hides its parts one by one', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const button = { FLD_BBAR_BTN_ID: 'GO', FLD_BTN_DISPLAY_NM: 'Go', FLD_CHANNEL_ID: 'A' };
  const header = { WGT_TITLE: 'Orders', WGT_HEADER_IND: 'Y' };
  const list = await openList({ FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button] } }, header);
  const wrapper = list?.widgetObject;
  const widgetDOM = wrapper?.widgetDOM as JQuery;
  // `getWidget` returns an object around the wrapper, so the view with the store is two
  // `widgetObject` steps away.
  expect(wrapper?.widgetObject).toHaveProperty('store.records', [
    expect.objectContaining(orders[0]),
    expect.objectContaining(orders[1]),
  ]);
  const all = ['h1', '.bbar', '[record_curr="0"]', '[record_curr="1"]'];
  // A part that is missing from the page counts as not shown, just like a hidden one.
  const shown = () => all.filter((part) => widgetDOM.find(part)[0]?.checkVisibility());
  expect(shown()).toEqual(all);
  // The names differ in case on purpose, since the wrapper compares them in upper case. Row 1 is
  // the second record, as `record_curr` counts from 0.
  for (const [part, hidden, row] of [
    ['HEADER', 'h1'],
    ['footer', '.bbar'],
    ['ROW-INDEX', '[record_curr="1"]', 1],
  ] as const) {
    list?.hide(part, row);
    expect(shown()).toEqual(all.filter((one) => one !== hidden));
    list?.show(part, row);
    expect(shown()).toEqual(all);
  }
  // An unknown part has no selector, so the call logs an error and hides nothing.
  list?.hide('TOOLS');
  expect(shown()).toEqual(all);
  expect(error).toHaveBeenCalledWith('Invalid / unsupported option: "TOOLS"');
  // Without a part the whole widget gets the `hidden` property, which takes all four parts off the
  // screen together.
  list?.hide();
  expect(shown()).toEqual([]);
});

it('a container names its children, and logs what needs records', async () => {
  const info = vi.spyOn(LOGGER, 'info').mockReturnValue();
  prepare();
  describeWidget('A');
  describeContainer('BOX', 'TAB', { WIDGET_ID: 'A' });
  const host = createHost();
  onTestFinished(() => void $(host).remove());
  new WebWidgetApp({ WIDGET_ID: 'BOX', CONTAINER_FLAG: 'Y', elem: $(host) });
  const box = widgets.getWidget('BOX');
  expect(box?.getChildWidgetIds()).toMatchObject([{ WIDGET_ID: 'A' }]);
  // The container's view has no store, so this call and the next one each log the message. The
  // empty array still passes the check for a list of records.
  box?.applyFilter([]);
  box?.updateStoreData([]);
  const text = expect.stringContaining('This API is Not Yet Implemented for this view');
  // The matcher is applied by hand to count the matching calls, so other info messages do not
  // disturb the result.
  expect(info.mock.calls.filter(([one]) => text.asymmetricMatch(one))).toHaveLength(2);
});
