/*
 * Checks in a browser how widgets are registered by id, and how dynamicWidgetManager gets a
 * widget's metadata and draws the widget. Before each test the controller URL, the server's answer
 * and an empty metadata cache are set up again. A request with renderTo 'CUSTOM' ends as an
 * element in its containerPanel, while one with 'INLINE' ends as a call of activateContainer on
 * the current view of the app widget. The component registry is shared, so the last test registers
 * its own renderer under the key that the test before it has used.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { BaseMetadata } from './requests';
import '#test/bareBinding/bareBinding';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import '#metadata/store/deviceStore';
import './dynamicWidget';
import { widgets } from './widgets';

/**
 * The renderer test derives its expectations from this: 'Y' becomes the flag true and the text
 * '300' becomes the number 300.
 */
const base: BaseMetadata = {
  WIDGET_HEADER_IND: 'Y',
  WGT_HT_IN_PIXELS: '300',
  CONTAINER_FLAG: '',
  WGT_DISPLAY_NM: 'Offers',
};

beforeEach(async () => {
  workspaceMetadata.setControllerUrl('/widgets');
  await commands.answerRequests('/widgets', { body: JSON.stringify(base) });
  // The cache reports its end through a callback, so the promise makes the test wait for it.
  // Metadata of 'W2' left by one test would spare the next one its request.
  await new Promise((resolve) => metadataCache.removeAll(resolve));
});

test('a widget is driven by its id until its workspace is left', () => {
  const refresh = vi.fn();
  widgets.setWidgetObject('W1', { refresh } as object);
  const kept = widgets.getWidget('W1');
  kept?.refresh();
  widgets.resetWidgetObject();
  // The caller still holds the manager, but the registry has no entry for 'W1' any more. The call
  // must neither throw nor reach the old widget, so the count stays at 1.
  kept?.refresh();
  expect(refresh).toHaveBeenCalledTimes(1);
  expect(widgets.getWidget('W1')).toBeUndefined();
});

test('a widget is asked for once and drawn into the box', async () => {
  const box = document.body.appendChild(document.createElement('div'));
  const request = { renderTo: 'CUSTOM', widgetId: 'W2', containerPanel: box };
  const drawn = () => [...box.children].map(({ id }) => id);
  vq.core.dynamicWidgetManager(request);
  await vi.waitFor(() => expect(drawn()).toEqual(['W2']));
  const cached = () =>
    new Promise((resolve) => metadataCache.getMetaData('DYNAMIC_WIDGET_MD', 'W2', resolve));
  // Drawing and caching are awaited separately. The second request may start only when the cache
  // answers for 'W2', or it could go to the server too.
  await expect.poll(cached).not.toBe('');
  // The manager works with and without `new`. It adds to the box and replaces nothing, so the same
  // id is then there twice.
  new vq.core.dynamicWidgetManager(request);
  await vi.waitFor(() => expect(drawn()).toEqual(['W2', 'W2']));
  const seen = await commands.requestsSeen('/widgets');
  // Two drawings with one GET_WIDGET_MD show that the second took its metadata from the cache.
  expect(seen.map(({ body }) => new URLSearchParams(body).get('INPUT_ACTION'))).toEqual([
    'GET_WIDGET_MD',
  ]);
});

test('a widget is not drawn into a box that has left the page in the meantime', async () => {
  const [left, stays] = ['left', 'stays'].map((id) =>
    Object.assign(document.createElement('div'), { id }),
  );
  document.body.append(left as Element, stays as Element);
  for (const containerPanel of [left, stays]) {
    vq.core.dynamicWidgetManager({ renderTo: 'CUSTOM', widgetId: 'W2', containerPanel });
  }
  // Both requests are under way and no answer can have been handled yet, since nothing has been
  // awaited since they were made.
  left?.remove();
  // Without this wait the check of the removed box would pass simply because nothing had been
  // drawn anywhere.
  await vi.waitFor(() => expect(stays?.children).toHaveLength(1));
  expect(left?.children).toHaveLength(0);
});

test('the renderer is told how to draw; what it makes goes to the app widget', () => {
  const configs: object[] = [];
  class Renderer {
    constructor(config: object) {
      configs.push(config);
    }
    getItem = () => 'component';
  }
  VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'INLINE' }, Renderer);
  const activateContainer = vi.fn();
  const appWidget = { getCurrentViewObj: () => ({ activateContainer }) };
  const appMVRegistry = new AppMVRegistry();
  // The first request names its app widget only as 'CONTEXT'. The name is resolved through the
  // registry of the current workspace's widget container, which is why both are set up here.
  appMVRegistry.registerWidget('CONTEXT', appWidget as object);
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ appMVRegistry }) });
  const info = vi.spyOn(LOGGER, 'info').mockReturnValue();

  // With widgetMd in the request no answer is needed, so the results can be checked right after
  // the calls without waiting.
  const request = { renderTo: 'INLINE', widgetId: 'W3', widgetMd: base };
  vq.core.dynamicWidgetManager({ ...request, appWidget: 'CONTEXT', widgetIdSwitchTo: 'W4' });
  // This request has no app widget, no header flag and a height of '0'. A renderer is still made
  // for it, but its component has nowhere to go.
  vq.core.dynamicWidgetManager({ ...request, widgetMd: { WGT_HT_IN_PIXELS: '0' } });
  expect(configs).toMatchObject([
    {
      itemId: 'W3',
      widgetHeaderInd: true,
      height: 300,
      isContainer: 'N',
      label: 'Offers',
      bundleKey: '',
      containerId: null,
      widgetIdSwitchTo: 'W4',
    },
    { widgetHeaderInd: false },
  ]);
  // toMatchObject ignores additional properties, so it can't show that a height of '0' and a
  // missing widgetIdSwitchTo are left out of the config.
  for (const name of ['height', 'widgetIdSwitchTo']) expect(configs[1]).not.toHaveProperty(name);
  const options = { isWUXContainer: true, type: 'W' };
  expect(activateContainer.mock.calls).toEqual([['component', appWidget, options]]);
  expect(info.mock.calls).toEqual([['Invalid app Widget']]);
});

test('in place of a widget comes what was asked for last, whichever answer is first', async () => {
  class Renderer {
    constructor(private readonly config: { itemId: string }) {}
    /**
     * The component is simply the widget's id, so the calls of activateContainer tell which
     * widgets were shown and in which order.
     */
    getItem = () => this.config.itemId;
  }
  VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'INLINE' }, Renderer);
  const activateContainer = vi.fn();
  const appWidget = { getCurrentViewObj: () => ({ activateContainer }) };
  const ask = (widgetId: string, more = {}) =>
    vq.core.dynamicWidgetManager({ renderTo: 'INLINE', widgetId, appWidget, ...more });
  // 'SLOW' has to wait for the server, while 'LAST' brings its metadata along and overtakes it in
  // the same app widget.
  ask('SLOW');
  ask('LAST', { widgetMd: base });
  const other = { getCurrentViewObj: () => ({ activateContainer }) };
  // A request for another app widget doesn't replace the earlier ones. It also needs the server,
  // so its arrival serves as the sign that the answers have come.
  ask('ELSEWHERE', { appWidget: other });
  const shown = () => activateContainer.mock.calls.map(([component]) => component);
  await vi.waitFor(() => expect(shown()).toContain('ELSEWHERE'));
  expect(shown()).toEqual(['LAST', 'ELSEWHERE']);
});
