/*
 * Loads widgets in a browser against prepared answers for "/widgets", and checks what the handler
 * receives, which requests were sent and what the device cache keeps. A load tries memory, then
 * the device, then the server, so the tests control all three: new widget ids avoid memory, the
 * cache is emptied before each test, and answers are set before the load. The silenced `error` spy
 * also tells the tests when a failure has been handled.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { deviceStore } from '#metadata/store/deviceStore';
import { untilRequested } from '#test/waiting';
import { containerModel } from './containerModel';
import type { WidgetMetadata } from './widgetMetadata';
import { widgetModel } from './widgetModel';

const header = { HEADER_VALUE: { TXN_PROCESS_DATE_TIME: '12/01/2026 08:00:00' } };
const error = vi.spyOn(LOGGER, 'error').mockReturnValue();

/**
 * Gives one answer body, with the header added, for the requests that follow.
 */
const answer = (body: object) =>
  commands.answerRequests('/widgets', { body: JSON.stringify({ ...header, ...body }) });
const requests = async () =>
  (await commands.requestsSeen('/widgets')).map(({ body }) => {
    // Request bodies are form encoded. Each is reduced to its action and widget, such as
    // "INIT_HEADER_ACTION K1_A", so that a whole sequence can be compared at once.
    const { INPUT_ACTION, WIDGET_ID } = Object.fromEntries(new URLSearchParams(body));
    return `${INPUT_ACTION} ${WIDGET_ID}`;
  });
/**
 * Resolves with the empty text if the cache has no such record.
 */
const cached = (type: string, id: string) =>
  new Promise<string>((resolve) => metadataCache.getMetaData(type, id, resolve));
/**
 * A record may reach the cache after the handler has run, and nothing signals its arrival, so this
 * polls until there is text.
 */
const stored = (type: string, id: string) =>
  vi.waitFor(async () => {
    const text = await cached(type, id);
    expect(text).not.toBe('');
    return JSON.parse(text);
  });

/** Metadata is kept in memory for the life of the page, so each test has its own widgets. */
let count = 0;
let widgetId: string;

beforeEach(async () => {
  count += 1;
  widgetId = `K${count}`;
  workspaceMetadata.setControllerUrl('/widgets');
  // Removal is asynchronous. Without this wait it could delete a record that the test has just
  // stored.
  await new Promise((resolve) => metadataCache.removeAll(resolve));
});
afterEach(() => error.mockClear());

test.each([
  ['at once for the app loader', containerModel.getMultiAppMetadata, true],
  ['later for others', widgetModel.getMultiWidMetadata, false],
])('a container is fetched once, with its children; from memory it comes %s', async (...given) => {
  const [, load, isAtOnce] = given;
  // Only these two are expected to be fetched ahead. The container also lists a child with an
  // empty id and a nested container, and neither may cause a request.
  const children = [`${widgetId}_A`, `${widgetId}_B`];
  const container = {
    MULTI_WIDGET_MD: { LAYOUT: 'TAB' },
    CHILD_WIDGETS: [
      ...[...children, ''].map((WIDGET_ID) => ({ WIDGET_ID })),
      { WIDGET_ID: 'CONTAINER', CONTAINER_FLAG: 'Y' },
    ],
  };
  await answer({ response: { value: container } });
  const scope = {};
  const handler = vi.fn();
  load(widgetId, 1, handler, scope);
  await vi.waitFor(() => expect(handler).toHaveBeenCalled());
  const [metadata] = handler.mock.lastCall as [WidgetMetadata];
  expect(metadata).toMatchObject({ md: container, WIDGET_ID: widgetId, versionNo: 1 });
  // The scope must arrive as `this` of the handler, not as an argument.
  expect(handler.mock.contexts).toEqual([scope]);

  // The other version is no reason to ask the server again: the requests checked at the end
  // include just one for the container.
  load(widgetId, 2, handler);
  // Right after the call, the app loader has already run the handler a second time, while the
  // other loader waits even though the metadata is in memory.
  expect(handler).toHaveBeenCalledTimes(isAtOnce ? 2 : 1);
  await vi.waitFor(() => expect(handler).toHaveBeenCalledTimes(2));
  expect(handler.mock.lastCall).toEqual([metadata]);
  expect(await stored('MULTI_WIDGET', widgetId)).toEqual(container);
  // Keeping the container on the device must not set the sync time.
  expect(await new Promise((resolve) => deviceStore.getSyncTime(resolve))).toBe('');
  const fetched = children.map((id) => `INIT_HEADER_ACTION ${id}`);
  // The children are requested after the container has arrived, so the list is polled until it is
  // complete. Their order follows the container's list.
  await vi.waitFor(async () =>
    expect(await requests()).toEqual([`INIT_MULTI_HEADER_ACTION ${widgetId}`, ...fetched]),
  );
});

test.each([
  ['single', widgetModel.getAppMetadata],
  ['container', widgetModel.getMultiWidMetadata],
])('a %s widget that the user has left shows no error when it fails to load', async (_, load) => {
  // The answer is held back so that the user can leave while the request is under way, and the
  // connection is then dropped.
  await commands.answerRequests('/widgets', { drop: true, held: true });
  const app = new Lifetime();
  load(widgetId, 1, () => {}, app);
  // The request must be out before the scope ends, or the test would not cover leaving during a
  // load.
  await untilRequested('/widgets');
  app.end();
  await commands.releaseAnswers('/widgets');
  // The logged error proves that the failure was handled. Without this wait, the missing window
  // would prove nothing.
  await vi.waitFor(() => expect(error).toHaveBeenCalled());
  expect(document.querySelector('dialog[open]')).toBeNull();
});

test('a child that is fetched ahead and refused does not trouble the user', async () => {
  const value = { MULTI_WIDGET_MD: { LAYOUT: 'TAB' }, CHILD_WIDGETS: [{ WIDGET_ID: 'HIDDEN' }] };
  // The first answer is for the container and the second, a refusal, for its child.
  const answers = [{ response: { value } }, { TRANSACTION_ERROR: 'Closed' }];
  await commands.answerRequests(
    '/widgets',
    ...answers.map((one) => ({ body: JSON.stringify(one) })),
  );
  widgetModel.getMultiWidMetadata(widgetId, 1, () => {});
  const message = 'There is no metadata for the widget HIDDEN';
  await vi.waitFor(() => expect(error).toHaveBeenCalledWith(message));
  expect(document.querySelector('dialog')).toBeNull();
});

test('a single widget comes from the device, else from the server', async () => {
  const value = JSON.stringify({ VIEW_MD: { FLD_VIEW_TYPE: 'LIST' } });
  const record = { id: widgetId, value, serverdatetime: 'now' };
  metadataCache.storeMetaData('WIDGET', record, undefined, undefined, 'N');
  // The server would answer "CHART", so "LIST" can come only from the device.
  await answer({ response: { value: { VIEW_MD: { FLD_VIEW_TYPE: 'CHART' } } } });
  const typeOf = (id: string) =>
    new Promise<string | undefined>((resolve) =>
      widgetModel.getAppMetadata(id, 1, (metadata) => resolve(metadata.getViewType())),
    );
  expect(await typeOf(widgetId)).toBe('LIST');
  expect(await typeOf(`${widgetId}_NEW`)).toBe('CHART');
  expect(await requests()).toEqual([`INIT_HEADER_ACTION ${widgetId}_NEW`]);
});

test('a widget whose views the user can save is not kept on the device', async () => {
  const load = (id: string) =>
    new Promise((resolve) => widgetModel.getAppMetadata(id, 1, (metadata) => resolve(metadata.md)));
  // The "gear" among the tools is what keeps this record off the device; the second record has
  // only "print" and is stored.
  const saving = { VIEW_MD: { FLD_VIEW_TYPE: 'LIST', FLD_TOOLS_LIST: 'print,gear' } };
  await answer({ response: { value: saving } });
  expect(await load(widgetId)).toEqual(saving);
  // Records are stored in the order in which they were loaded.
  await answer({ response: { value: { VIEW_MD: { FLD_TOOLS_LIST: 'print' } } } });
  await load(`${widgetId}_FIXED`);
  await stored('WIDGET', `${widgetId}_FIXED`);
  expect(await cached('WIDGET', widgetId)).toBe('');
});

const view = { VIEW_MD: { FLD_VIEW_TYPE: 'LIST' } };
const layout = { MULTI_WIDGET_MD: { LAYOUT: 'TAB' } };

/**
 * Each row has a type, an unusable answer, a good one and the loader. An undefined value
 * disappears in the JSON, so the first row sends an empty response. A view alone is unusable for a
 * container, which needs its layout.
 */
const withoutView = [
  ['WIDGET', undefined, view, widgetModel.getAppMetadata],
  ['WIDGET', {}, view, widgetModel.getAppMetadata],
  ['WIDGET', { STATUS: 'BUSY' }, view, widgetModel.getAppMetadata],
  ['MULTI_WIDGET', view, layout, widgetModel.getMultiWidMetadata],
] as const;

test.each(withoutView)('%s: the answer %j is not handed over or kept', async (...given) => {
  const [type, value, good, load] = given;
  // The spy only records the calls and still stores, which `stored` relies on below.
  const store = vi.spyOn(metadataCache, 'storeMetaData');
  onTestFinished(() => store.mockRestore());
  const handler = vi.fn();
  await answer({ response: { value } });
  load(widgetId, 1, handler);
  await vi.waitFor(() => expect(error).toHaveBeenCalledOnce());
  await answer({ response: { value: good } });
  // The same id is loaded again: if the unusable answer had stayed in memory, the good one would
  // never be requested.
  load(widgetId, 1, handler);
  expect(await stored(type, widgetId)).toEqual(good);
  // Counts this widget's records only, so a late store for another widget cannot disturb the
  // result.
  expect(store.mock.calls.filter(([, { id }]) => id === widgetId)).toHaveLength(1);
  expect(handler).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ md: good }));
});

// The first row is skipped because an undefined value has no JSON text that could be cached.
test.each(withoutView.slice(1))('%s: the server replaces the cached %j', async (...given) => {
  const [type, value, good, load] = given;
  const record = { id: widgetId, value: JSON.stringify(value), serverdatetime: 'now' };
  metadataCache.storeMetaData(type, record, undefined, undefined, 'N');
  await answer({ response: { value: good } });
  expect(await new Promise((resolve) => load(widgetId, 1, resolve))).toMatchObject({ md: good });
  // The unusable record is logged once, although the load itself succeeds.
  expect(error).toHaveBeenCalledOnce();
});

test('an answer without a body shows the error window', async () => {
  await commands.answerRequests('/widgets', { body: '' });
  widgetModel.getAppMetadata(widgetId, 1, () => {});
  await expect.poll(() => document.querySelector('dialog[open]')).not.toBeNull();
  // The page is shared by the tests, and later ones check that no window is there.
  document.querySelector('dialog')?.remove();
});

test('whoever waits for a widget hears once that the server refuses it', async () => {
  await commands.answerRequests('/widgets', { body: '{"TRANSACTION_ERROR": "Closed"}' });
  const [handler, handleMissing] = [vi.fn(), vi.fn()];
  // The null scope has not ended, so the window may appear. The three flags after it are for
  // automatic loading, the mask and the error window.
  widgetModel.getAppMetadata(widgetId, 1, handler, null, true, true, true, handleMissing);
  await expect.poll(() => document.querySelector('dialog[open]')?.textContent).toContain('Closed');
  document.querySelector('dialog')?.remove();
  // Now without mask and window: the waiting caller must hear of the refusal even if the user does
  // not.
  widgetModel.getAppMetadata(widgetId, 1, handler, null, true, false, false, handleMissing);
  await vi.waitFor(async () => expect(await requests()).toHaveLength(2));
  // Two loads give two calls, so each refusal is passed on exactly once.
  await vi.waitFor(() => expect(handleMissing).toHaveBeenCalledTimes(2));
  expect(handler).not.toHaveBeenCalled();
});

test("a child's base metadata is fetched once for the device", async () => {
  await answer({ CONTAINER_FLAG: 'N' });
  containerModel.getMultiWidgetBaseMeta(widgetId);
  // The whole answer is stored here, including its header, and not just a value within the
  // response.
  expect(await stored('WIDGET_MD', widgetId)).toEqual({ ...header, CONTAINER_FLAG: 'N' });
  containerModel.getMultiWidgetBaseMeta(widgetId);
  // A second request for the first child would be sent before this one.
  containerModel.getMultiWidgetBaseMeta('LATER');
  await stored('WIDGET_MD', 'LATER');
  expect(await requests()).toEqual([`GET_WIDGET_MD ${widgetId}`, 'GET_WIDGET_MD LATER']);
});
