/*
 * Exercises the shared view model QMM through its public calls, while answerRequests sets the
 * reply for each request to the controller. One path under test runs from initAjaxReq through the
 * device cache to the server, and ends in the lists and views that the getters return. The last
 * test skips loading and feeds records straight into the model. QMM is one object for all tests
 * and nothing resets it, so what one test loads is still there in the next.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import '#metadata/store/deviceStore';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { request } from '../../toolkit/requests/request';
import '../../windows/dialog';
import '../../session/session';
import type { ViewsRequest } from './loadViews';
import { QMM } from './multiViewModel';

/**
 * Keeps expected errors out of the output. The mockClear before each test forgets only the calls,
 * so the logger stays silent.
 */
const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
const menus = [{ child_nodes: [{ menu_id: 'PAY', display_key_nm: 'PAY' }] }];

const system: SavedView = { VIEW_ID: 'ALL', OD_USER_NO: '-1', IS_ENTITLED: 'Y' };
const saved: SavedView = { VIEW_ID: 'MINE', OD_USER_NO: '7', DEFAULT_VIEW_IND: 'Y' };

/**
 * Fields in `more` replace whole entries: a test that passes VIEW_MD has to repeat each field of
 * it that it still needs.
 */
const record = (more?: WidgetRecord): WidgetRecord => ({
  VIEW_MD: {
    VIEW_ID: 'ALL',
    SYSTEM_VIEW_ID: 'ALL',
    FLD_VIEW_TYPE: 'CHART',
    FLD_TOOLS_LIST: 'refresh,excel',
  },
  VIEWS_LIST: [{ ...system, DEFAULT_VIEW_IND: 'Y' }],
  CONTEXT_MENU_LIST: menus,
  ...more,
});

const body = (value: unknown) =>
  JSON.stringify({ HEADER_VALUE: { TXN_PROCESS_DATE_TIME: '10/01/2026' }, response: { value } });

/**
 * The first element names the handler that ran, and its arguments follow. A promise settles once,
 * so a second call of a handler would go unnoticed here.
 */
const ask = (params: ViewsRequest['params']) =>
  new Promise<unknown[]>((resolve) =>
    QMM.initAjaxReq({
      params,
      successhandler: (...given) => resolve(['success', ...given]),
      failurehandler: (...given) => resolve(['failure', ...given]),
    }),
  );

const cached = (type: string, id: string) =>
  new Promise<string>((resolve) => metadataCache.getMetaData(type, id, resolve));

const store = (type: string, id: string, value: unknown) =>
  new Promise((resolve) =>
    metadataCache.storeMetaData(type, { id, value, serverdatetime: '1' } as never, resolve),
  );

beforeEach(async () => {
  workspaceMetadata.setControllerUrl('/controller');
  systemPreferences.setCSRFUniqueId('T1');
  // Without this, a widget stored by an earlier test would be answered from the device and no
  // request would be sent.
  await new Promise((resolve) => metadataCache.removeAll(resolve));
  // This is the usual reply. Tests that need another one set it again before they ask.
  await commands.answerRequests('/controller', { body: body(record()) });
  error.mockClear();
});

test('the server tells of a widget once, and the device keeps what it said', async () => {
  const [outcome, , answer] = await ask({ WIDGET_ID: 'SALES' });
  expect(outcome).toBe('success');
  const { responseText } = answer as { responseText: string };
  expect(responseText).toBe(body(record()));
  const [seen] = await commands.requestsSeen('/controller');
  expect(Object.fromEntries(new URLSearchParams(seen?.body))).toMatchObject({
    INPUT_ACTION: 'INIT_HEADER_ACTION',
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    __LISTVIEW_REQUEST: 'Y',
    WIDGET_ID: 'SALES',
  });
  // The widget is entitled because its default view names ALL as its system view, and ALL has
  // IS_ENTITLED 'Y' in the list.
  expect([QMM.getDefaultView('SALES'), QMM.isWidgetEntitled('SALES')]).toEqual(['ALL', true]);
  // Menus are kept by the id of the view, not of the widget.
  expect(QMM.getContextMenuList('ALL')).toEqual(menus);
  expect(QMM.getViewDefinition('SALES')?.md).toMatchObject({ VIEWS_LIST: [{ VIEW_ID: 'ALL' }] });

  // The answer may reach the caller before the device has stored it, so the test polls until the
  // entry exists.
  await vi.waitFor(async () => expect(await cached('WIDGET', 'SALES')).not.toBe(''));
  const text = await cached('WIDGET', 'SALES');
  const fields = expect.objectContaining({ WIDGET_ID: 'SALES' });
  // The second time the handler gets what the cache returned, and the number of requests stays at
  // one.
  expect(await ask({ WIDGET_ID: 'SALES' })).toEqual(['success', true, text, fields]);
  expect(await commands.requestsSeen('/controller')).toHaveLength(1);
});

test.each([
  ['the user can save views', 'refresh,gear'],
  ['nobody has named its tools', undefined],
])('the device keeps no widget of which %s', async (_, FLD_TOOLS_LIST) => {
  // JSON.stringify drops an undefined field, so in the second case the reply has no FLD_TOOLS_LIST
  // at all.
  const VIEW_MD = { ...record().VIEW_MD, FLD_TOOLS_LIST };
  await commands.answerRequests('/controller', { body: body(record({ VIEW_MD })) });
  const stored = vi.spyOn(metadataCache, 'storeMetaData');
  await ask({ WIDGET_ID: 'SALES' });
  // By then the model would have written its changes back.
  await new Promise((resolve) => setTimeout(resolve, 150));
  expect(stored).not.toHaveBeenCalled();
  stored.mockRestore();
});

test('a single view comes from the device when it lies there, and is never stored', async () => {
  const VIEW_MD = { VIEW_ID: 'MINE', SYSTEM_VIEW_ID: 'ALL' };
  const question = { INPUT_ACTION: 'INIT_VIEW', WIDGET_ID: 'SALES', VIEW_ID: 'MINE' };
  const responseText = body({ VIEW_MD });
  // A single view is looked up under the ids of widget and view joined by a dollar sign, here
  // SALES$MINE.
  await store('WIDGET_CUSTOM', 'SALES$MINE', JSON.stringify({ responseText }));
  const [, , answer] = await ask(question);
  const text = (answer as { responseText: string }).responseText;
  expect(JSON.parse(text).response.value).toEqual({ VIEW_MD });
  expect(QMM.getView('MINE')).toEqual({ VIEW_MD });
  expect(await commands.requestsSeen('/controller')).toHaveLength(0);

  // The outer text parses, but the responseText inside it is broken JSON. The model has to log
  // this and ask the server instead of failing.
  await store('WIDGET_CUSTOM', 'SALES$MINE', '{"responseText": "{"}');
  expect((await ask(question))[0]).toBe('success');
  expect(error.mock.lastCall?.[0]).toBe('Error while fetching Multi Widget Metadata cached data');
  expect(await commands.requestsSeen('/controller')).toHaveLength(1);
});

test.each([
  ['an error', { status: 500 }],
  ['an answer without a record', { body: body('') }],
  ['a text that is no answer', { body: 'Hello' }],
])('after %s the caller hears of the failure once', async (_, reply) => {
  await commands.answerRequests('/controller', reply);
  // Plain mocks count every call, which the promise of `ask` can't do.
  const failurehandler = vi.fn();
  const successhandler = vi.fn();
  // The id must be one that no other test loads, since SALES is already in the model and
  // isWidgetExist would return true.
  QMM.initAjaxReq({ params: { WIDGET_ID: 'BIDS' }, successhandler, failurehandler });
  await vi.waitFor(() => expect(failurehandler).toHaveBeenCalledOnce());
  // Waits for one more complete request, which gives a wrong second call of a handler time to
  // arrive.
  await new Promise((resolve) => request({ callback: resolve }));
  const answer = { status: 200, ...reply };
  expect(failurehandler.mock.calls).toEqual([
    [true, expect.objectContaining({ status: answer.status }), expect.anything()],
  ]);
  expect(successhandler).not.toHaveBeenCalled();
  expect(QMM.isWidgetExist('BIDS')).toBe(false);
});

test('the list has the user’s views, and the one of the system from which the default is made', () => {
  // The owner is a number here, because the filter compares it as text and has to treat -1 and
  // '-1' alike.
  const other = { ...system, VIEW_ID: 'OTHER', OD_USER_NO: -1 as never };
  const VIEW_MD = { VIEW_ID: 'MINE', SYSTEM_VIEW_ID: 'ALL' };
  QMM.setViews('SALES', { VIEW_MD, VIEWS_LIST: [system, other, saved] });
  const list = QMM.getViewsList('SALES');
  // ALL stays as the system view behind MINE, and MINE stays as the user's own. OTHER fits no
  // condition and drops out, but remains entitled.
  expect(list).toEqual([system, saved]);
  // The widget on the page holds this list, so a new answer of the server has to change the list itself.
  QMM.setViews('SALES', { VIEW_MD, VIEWS_LIST: [system, other, saved] });
  expect(QMM.getViewsList('SALES')).toBe(list);
  expect(QMM.isWidgetEntitled('SALES')).toBe(true);
  // On the phone, the user may have saved a view that was made from the other one.
  expect(QMM.isViewEntitled('SALES', { VIEW_MD: { SYSTEM_VIEW_ID: 'OTHER' } })).toBe(true);
  expect([QMM.isSystemView(system), QMM.isSystemView(saved)]).toEqual([true, false]);
  // A view just created has no owner number yet, so CUSTOMIZE_IND alone marks it as the user's.
  expect(QMM.isSystemView({ VIEW_ID: 'NEW', CUSTOMIZE_IND: 'Y' })).toBe(false);

  expect(QMM.deleteView('SALES', 'OTHER')).toBeUndefined();
  const change = { WIDGET_ID: 'SALES', VIEW_ID: 'MINE' };
  QMM.widgetPrfChanged({ ...change, PREF_ACTION: 'PREF_SAVE_ACTION' });
  // Saving drops only the loaded metadata, so the view is fetched afresh, while the list keeps
  // both entries.
  expect([QMM.getView('MINE'), QMM.getViewsList('SALES')?.length]).toEqual([undefined, 2]);
  QMM.widgetPrfChanged({ ...change, PREF_ACTION: 'PREF_DELETE_ACTION' });
  expect(QMM.getViewsList('SALES')).toEqual([system]);
  QMM.widgetPrfChanged({ ...change, PREF_ACTION: 'PREF_SAVE_NEW_ACTION' });
  // The new entry goes to the end of the list, without the action and the widget's id.
  expect(QMM.getViewsList('SALES')?.[1]).toEqual({ VIEW_ID: 'MINE', CUSTOMIZE_IND: 'Y' });
});
