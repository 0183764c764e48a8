/*
 * Shows the single row list in a browser, with queued answers and business code registered for the
 * widget. The first test follows the request and the formatting of numbers through a reload, the
 * second a change by the user that business code answers with changes of its own. Both find the
 * last record by the class `last-row`, which the view puts around it.
 */
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { find, textsOf } from '../../widgets/widgetFixture';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import type { SingleRowListView } from './singleRowView';
import './singleRowView';

const at = 'RECORD_CURR="{{RECORD_CURR}}"';

/**
 * A page size of 0 isn't positive, so the view falls back to its own 3, which the first request
 * carries as its limit.
 */
const metadata: ViewMetadata = {
  FLD_VIEW_TYPE: 'SINGLE_ROW_LIST',
  FLD_RECORDS_PER_PAGE: '0',
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'TOTAL', FLD_DATA_TYPE: 'float', FLD_CHANNEL_ID: 'A' },
    { FLD_COLUMN_ID: 'TOWN', FLD_DATA_TYPE: 'string', FLD_CHANNEL_ID: 'A' },
  ],
  TEMPLATE_CONFIG: `<div><p><b data-format="true" column_id="TOTAL">{{TOTAL}}</b>
    <i ${at} column_id="TOWN">{{TOWN}}</i>
    <input data-input="true" ${at} column_id="NOTE" value="{{NOTE}}"></p></div>`,
};

it('shows one record as well as several, and formats what the template marks', async () => {
  await answerData(
    { records: [{ TOTAL: '1234.5' }] },
    { records: [{ TOTAL: '1' }, { TOTAL: '2000' }] },
  );
  // Both sources give a town and business code wins with Agra. The state comes from the address
  // alone and passes through.
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra' }));
  const settings = { uData: { town: 'Pune', state: 'open' } };
  const view = showView(metadata, settings).view as unknown as SingleRowListView;
  await expect.poll(() => textsOf('b')).toEqual(['1,234.50']);
  expect((await requestsSent())[0]).toMatchObject({ limit: '3', town: 'Agra', state: 'open' });
  // The name of the field counts, not its value, so the empty text removes 'open' too.
  view.deleteParams({ state: '' });
  view.reloadData();
  await expect.poll(() => textsOf('.last-row b')).toEqual(['2,000.00']);
  expect(textsOf('b')).toHaveLength(2);
  expect((await requestsSent())[1]).not.toHaveProperty('state');
});

it('business code answers a change with others in the same record', async () => {
  await answerData({ records: [{ TOWN: 'Pune' }, { TOWN: 'Agra' }] });
  // A change without `val` empties its column, while 0 is a value and shows as '0'.
  const change = handle(VWEC.CELL_DATA_CHANGE, ({ setData }) =>
    setData([{ columnId: 'TOWN' }, { columnId: 'NOTE', val: 0 }]),
  );
  showView(metadata);
  await expect.poll(() => textsOf('i')).toEqual(['Pune', 'Agra']);
  await userEvent.type(find('.last-row input'), 'hello');
  // Leaving the field makes the browser fire the change event that the view waits for.
  await userEvent.tab();
  expect(change).toHaveBeenCalledOnce();
  // The spy holds the record itself, not a copy, so it shows the values from after `setData`: 0
  // has replaced the typed 'hello'.
  expect(change.mock.lastCall).toMatchObject([{ record: { TOWN: '', NOTE: 0 }, columnId: 'NOTE' }]);
  expect(textsOf('i')).toEqual(['Pune', '']);
  expect((find('.last-row input') as HTMLInputElement).value).toBe('0');
});
