/*
 * Checks the parts that views share: how the fields of a request are put together, how paging goes
 * on after a failure, and how records become rows whose cells can be changed. The small view below
 * passes its request to RecordPages and notes each outcome in `shown`, as joined numbers or as
 * 'failed', so a test can read the history of loads from one list. Answers have to be queued
 * before the view is shown, since showing it sends the first request.
 */
import { expect, it } from 'vitest';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { registerView } from '../../widgets/widgetFixture';
import { cellsInRow, cellsOfRecord, changeColumn } from './recordMarks';
import { RecordPages } from './recordPages';
import { drawRecords } from './recordTemplate';
import { answerData, handle, requestsSent, showView } from './viewFixture';
import { type Decider, WebView } from './webView';

/** Loads two records a page. */
class PagedView extends WebView {
  /**
   * Comes in through the settings of the test. Without it the address decides.
   */
  decider?: Decider;
  declare records: RecordPages;
  declare shown: unknown[];

  override initialize(): void {
    this.shown = [];
    this.records = new RecordPages(this, {
      request: viewRequest(webRequests[this.decider ?? 'address'], this.requestSource),
      pageSize: '2',
      show: (records) => this.shown.push(records.map(({ NO }) => NO).join()),
      fail: () => this.shown.push('failed'),
    });
  }
}

const show = (settings = {}) => {
  registerView('TEMPLATE', PagedView as never);
  return showView({ FLD_VIEW_TYPE: 'TEMPLATE' }, settings).view as unknown as PagedView;
};

/**
 * The total stays 5 whatever the page holds. At two records a page the starts are 0, 2 and 4, and
 * the page at 4 has a single record.
 */
const page = (...numbers: number[]) => ({ records: numbers.map((NO) => ({ NO })), total: 5 });

it.each([
  ['address', 'Pune'],
  ['businessCode', 'Agra'],
] as const)(
  'where both name a field, %s decides, and no link decides on the action',
  async (decider, town) => {
    await answerData(page(1));
    // The handler and the address both name the town and the action. The town follows the decider,
    // but MY_ACTION wins in both runs.
    handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra', INPUT_ACTION: 'MY_ACTION' }));
    const uData = { town: 'Pune', INPUT_ACTION: 'DELETE_APP', skipCSRF: 'Y', WIDGET_ID: 'W2' };
    show({ decider, uData, LAYOUT_ID: 'L1' });
    await expect.poll(requestsSent).toHaveLength(1);
    const [request] = await requestsSent();
    expect(request).toMatchObject({
      town,
      INPUT_ACTION: 'MY_ACTION',
      WIDGET_ID: 'W2',
      VIEW_ID: 'V1',
      LAYOUT_ID: 'L1',
      limit: '2',
      start: '0',
    });
    // The address may set WIDGET_ID, as W2 shows, while this field of it is dropped.
    expect(request).not.toHaveProperty('skipCSRF');
  },
);

it('a reload asks for the page on show, whose records stay until others come', async () => {
  // The third answer fails. The one after it repeats record 5, because the view then asks again
  // for the page that was on show before the failure.
  await answerData(page(1, 2), page(5), { ...page(), status: 500 }, page(5), page(1, 2));
  const view = show();
  const { records } = view;
  await expect.poll(() => view.shown).toEqual(['1,2']);
  // The last round sets no start, so it shows which page a plain reload asks for.
  for (const start of [4, 2, undefined]) {
    if (start) records.store.params.start = start;
    const before = view.shown.length;
    const shown = records.store.getAt(0);
    records.reload();
    // The same object is still there right after the call, so the old records aren't cleared while
    // the request is on its way.
    expect(records.store.getAt(0)).toBe(shown);
    await expect.poll(() => view.shown).toHaveLength(before + 1);
  }
  expect(view.shown).toEqual(['1,2', '5', 'failed', '5']);
  expect(records.store.getAt(0)?.NO).toBe(5);
  records.updateParams({ town: 'Pune' });
  records.reload();
  await expect.poll(() => view.shown).toHaveLength(5);
  // After the failure at 2 the start goes back to 4, the last page that came. The new town then
  // leads to 0.
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['0', '4', '2', '4', '0']);
});

it('rows of a table survive the template with their ampersands, and a changed column shows 0', async () => {
  const table = document.createElement('table');
  const records: StoreRecord[] = [{ NO: '<i>1</i> &amp; &#39;&lt;' }, { NO: 2, REC_CURR: 1 }];
  const row = '<tr record_curr="{{RECORD_CURR}}"><td column_id="NO">{{NO}}</td></tr>';
  // A stand-alone owner that never ends: `whileAlive` hands the drawing function back as it is.
  const owner = { own() {}, whileAlive: <Draw>(draw: Draw) => draw };
  drawRecords(owner, `&lt;tbody>${row}</tbody>`, records, (drawn) =>
    table.createTBody().append(...drawn),
  );
  const cells = () => Array.from(table.querySelectorAll('td'), ({ textContent }) => textContent);
  await expect.poll(cells).toEqual(["<i>1</i> & '<", '2']);
  const record = records[1] as StoreRecord;
  changeColumn(record, { columnId: 'NO', val: 0 }, (...mark) => cellsInRow(table, ...mark));
  expect([cells(), record.NO]).toEqual([["<i>1</i> & '<", '0'], 0]);
  // The row carries the record's position and the cell doesn't, so a search for cells marked with
  // the record itself finds none.
  expect(cellsOfRecord(table, record, 'NO')).toHaveLength(0);
});
