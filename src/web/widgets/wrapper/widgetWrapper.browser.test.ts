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
  { NO: 'N-1', CITY: 'Pune' },
  { NO: 'N-2', CITY: 'Agra' },
];

const numbers = () => textsOf('tbody [column_id="NO"]');

async function openList(view: ViewMetadata = {}) {
  await answerData({ records: orders, additionalData: { UNIQUE_COLUMN: 'NO' } });
  const columns = ['NO', 'CITY'].map((FLD_COLUMN_ID) => ({ FLD_COLUMN_ID, FLD_CHANNEL_ID: 'A' }));
  showView({ FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: columns, ...view });
  await expect.poll(numbers).toEqual(['N-1', 'N-2']);
  return widgets.getWidget('W1');
}

it('business code filters a list from its first page', async () => {
  const list = await openList();
  const filter = { columnId: 'CITY', filterType: 'string', filterCondition: 'contains' };
  list?.applyFilter([{ ...filter, value: 'Agra' }]);
  list?.applyFilter([{ ...filter, value: 'Pune' }]);
  await expect.poll(requestsSent).toHaveLength(3);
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
  list?.updateStoreData([{ NO: 'N-2', CITY: 'Diu' }]);
  list?.updateStoreData([{ NO: 'N-1' }], { operation: 'delete', callbackObject: { success } });
  await expect.poll(() => textsOf('tbody [column_id="CITY"]')).toEqual(['Diu', 'Goa']);
  expect(numbers()).toEqual(['N-2', 'N-3']);
  expect(success).toHaveBeenCalledOnce();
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
  box?.applyFilter([]);
  box?.updateStoreData([]);
  const text = expect.stringContaining('This API is Not Yet Implemented for this view');
  expect(info.mock.calls.filter(([one]) => text.asymmetricMatch(one))).toHaveLength(2);
});
