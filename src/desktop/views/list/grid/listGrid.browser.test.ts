import '#modules/ext_VQ_VIEW_BASE';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { RequestParams } from '#core/server/requestConfig';
import type { Fields } from '#core/store/storeRecord';
import { Emitter } from '../../../toolkit/base/emitter';
import { Panel } from '../../../toolkit/panel/panel';
import type { RequestOptions } from '../../../toolkit/requests/request';
import { PagingGrid } from '../paging/pagingGrid';
import type { ListGridSettings } from './listGridTypes';

/** Holds the requests that wait for an answer, the newest last. */
const { sent } = vi.hoisted(() => ({ sent: [] as RequestOptions[] }));

vi.mock('../../../toolkit/requests/request', async (load) => ({
  ...(await load<object>()),
  request: (options: RequestOptions) => sent.push(options),
}));

const steps = ['beforeDataLoad', 'afterDataLoad', 'beforeload', 'aftertemplateload'];

let owner: Panel;
let grid: PagingGrid;
let heard: string[];

function open(settings: Partial<ListGridSettings> = {}): void {
  grid = new PagingGrid({
    id: 'L1__GRID',
    cm: [{ id: 'NO', dataIndex: 'NO' }],
    recordType: [{ name: 'NO' }],
    autoLoadStore: true,
    ...settings,
  });
  owner = new Panel({ header: false, layout: 'fit', width: 400, height: 300, items: [grid] });
  const mvh = { alterReqParams: (fields: RequestParams) => ({ ...fields, DAY: 'today' }) };
  Object.assign(owner, { mvConf: new Emitter(), mvh });
  owner.render(document.body);
}

/** The server answers the newest request with so many records of 120. */
function answer(count: number, ADDITIONAL_DATA: Fields | '' = ''): void {
  const ALL_RECORDS = Array.from({ length: count }, (_, place) => ({ NO: `N-${place}` }));
  const value = { ALL_RECORDS, TOTAL_COUNT: 120, ADDITIONAL_DATA };
  const responseText = JSON.stringify({ response: { value } });
  sent.at(-1)?.success?.({ status: 200, responseText }, {} as never);
}

const fail = () => sent.at(-1)?.failure?.({ status: 500, responseText: '' }, {} as never);

const fieldsSent = () => sent.at(-1)?.params as RequestParams;
const isCovered = () => owner.body.querySelector('.vq-mask') !== null;

beforeEach(() => {
  sent.length = 0;
  heard = [];
  for (const name of steps) {
    VWEH.registerHandler('L1', name, (...given: unknown[]) => {
      const rows = name === 'afterDataLoad' ? ` ${(given[3] as unknown[]).length}` : '';
      heard.push(name + rows);
    });
  }
});

afterEach(() => {
  owner.destroy();
  for (const name of steps) VWEH.unregisterHandler('L1', name);
});

test('a load covers the list until its end, also when it fails', async () => {
  open();
  expect([isCovered(), grid.store.isLoading]).toEqual([true, true]);
  grid.reload();
  expect(sent).toHaveLength(1);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(heard).toEqual(['beforeDataLoad', 'afterDataLoad 45', 'beforeload', 'aftertemplateload']);
  heard.length = 0;
  grid.reload();
  fail();
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(heard[1]).toBe('afterDataLoad 0');
  expect(grid.store.getCount()).toBe(45);
});

test('the mask of a newer load stays when an older one has ended', async () => {
  open();
  answer(45);
  grid.store.singleSort('NO');
  await vi.waitFor(() => expect(heard).toContain('aftertemplateload'));
  expect(isCovered()).toBe(true);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
});

test('a load that a listener refuses leaves the list as it was', () => {
  open({ autoLoadStore: false });
  grid.store.on('beforeload', () => false);
  grid.reload();
  expect([sent.length, isCovered(), grid.store.isLoading]).toEqual([0, false, false]);
});

test('each request has the fields of the widget anew, and a forced refresh counts once', () => {
  const extraParamsHandler = vi.fn((fields: RequestParams) => {
    fields.TIMES = Number(fields.TIMES ?? 0) + 1;
    return fields;
  });
  open({ extraParamsHandler, filterparams: { KIND: 'A' } });
  const own = { TIMES: 1, KIND: 'A', DAY: 'today', WIDGET_ID: 'L1' };
  expect(fieldsSent()).toMatchObject(own);
  answer(45);
  grid.store.baseParams.REFRESH_DATA = 'Y';
  grid.reload();
  expect(fieldsSent()).toMatchObject({ ...own, REFRESH_DATA: 'Y' });
  answer(45);
  grid.store.loadNextPage();
  expect(fieldsSent()).toMatchObject({ ...own, start: 45, limit: 45 });
  expect(fieldsSent()).not.toHaveProperty('REFRESH_DATA');
});

test('a page that leaves the box half empty brings the next one', async () => {
  open();
  answer(3);
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  expect(fieldsSent()).toMatchObject({ start: 3, limit: 45 });
});

test('an answer renames the columns that it names, and they keep these headers', () => {
  const tax = { id: 'TAX', header: 'Tax', tooltip: 'Tax' };
  open({ cm: [{ id: 'NO', header: 'Number' }, tax, { ...tax, header: 'Tax due' }] });
  const headers = () =>
    [...owner.body.querySelectorAll<HTMLElement>('th')].map((cell) => [
      cell.querySelector('.x-grid3-hd-inner')?.textContent,
      cell.dataset.originalTitle,
    ]);
  const name = 'Tax <b>of 18 %</b>';
  answer(45, { MODIFIED_COLUMN_NAMES: { TAX: name, NONE: 'None' } });
  const renamed = [
    [name, name],
    [name, name],
  ];
  expect(headers()).toEqual([['Number', undefined], ...renamed]);
  grid.reload();
  answer(45);
  expect(headers()).toEqual([['Number', undefined], ...renamed]);
  grid.reload();
  answer(0, { MODIFIED_COLUMN_NAMES: { NO: 'Invoice' } });
  expect(headers()).toEqual([['Invoice', 'Invoice'], ...renamed]);
});
