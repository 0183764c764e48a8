/*
 * Checks which settings the renderer passes on to the app class of the library. That class is
 * replaced by a mock, so no widget is drawn and the constructor arguments are the whole result.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { DynamicWidgetRenderer } from './dynamicWidgetRenderer';

// The title is looked up in the widget's bundle, or the framework's if no key is given, and falls
// back to the label. An empty title turns the head off although widgetHeaderInd is true.
it.each([
  ['the text of its bundle', { bundleKey: 'orders', label: 'LBL_OPEN' }, 'Open orders', 'Y'],
  ['the text of the framework', { label: 'LBL_OPEN' }, 'Open', 'Y'],
  ['the label itself', { label: 'Claims' }, 'Claims', 'Y'],
  ['no title, so no head', { label: '' }, '', 'N'],
])('a widget with %s', (_, given, WGT_TITLE, WGT_HEADER_IND) => {
  VRB.addBundle('orders', { LBL_OPEN: 'Open orders' });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_OPEN: 'Open' });
  document.body.innerHTML = '<p data-widgetid="PLACE"></p><main></main>';
  const app = vi.fn(class {});
  replace(vq.lib, 'app', standIn(app));
  const config = { itemId: 'W1', isContainer: 'N', widgetHeaderInd: true, container: 'main' };
  // A container id wins over the container and is resolved to an element; with null, the selector
  // "main" is passed on unresolved.
  new DynamicWidgetRenderer({ ...config, ...given, containerId: 'PLACE' });
  new DynamicWidgetRenderer({ ...config, ...given, containerId: null });
  const common = {
    WIDGET_ID: 'W1',
    WGT_HEADER_IND,
    WGT_TITLE,
    CONTAINER_FLAG: 'N',
    PORTLET_REQ: true,
  };
  expect(app.mock.calls).toEqual([
    [{ ...common, elem: document.querySelector('p') }],
    [{ ...common, elem: 'main' }],
  ]);
});
