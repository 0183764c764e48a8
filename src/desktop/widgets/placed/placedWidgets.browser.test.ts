/*
 * Places a widget in three ways and checks what reaches the page: in a frame drawn on demand, in
 * an element of business code, and in the panel of a form. Each test registers a builder for BIDS
 * in vq.view.appRegisterMap, starts a renderer through showDynamicWidget or vq.lib, and reads the
 * document or the panels. The imports without names are there for their side effects, such as
 * registering the renderer for the CUSTOM layout.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { Panel } from '../../toolkit/panel/panel';
import type { ToolFlags } from '../tools/frameTools';
import './dynamicWidgetFormRenderer';
import './dynamicWidgetRenderer';
import './widgetInElement';

const widgetMd = { WIDGET_HEADER_IND: 'Y', WGT_DISPLAY_NM: 'LBL_BIDS' } as const;

// Runs after a failed test too, so fake timers and the global vq.view can't leak into the next
// one.
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
  delete vq.view;
});

test('a widget that is placed on demand starts once its frame stands, opens it, and fills the page when asked', () => {
  vi.useFakeTimers();
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_BIDS: 'Bids' });
  const build = vi.fn(() => ({ mv: { html: 'Two bids' } }));
  vq.view = { appRegisterMap: { BIDS: build } };
  // The spy only receives the frame and doesn't draw it, so the test itself decides when rendering
  // happens.
  const activateContainer = vi.fn();
  const appMVRegistry = new AppMVRegistry();
  const appWidget = { getCurrentViewObj: () => ({ activateContainer }) };
  appMVRegistry.registerWidget('ORDERS', appWidget as object);
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ appMVRegistry }) });
  showDynamicWidget({ renderTo: 'INLINE', widgetId: 'BIDS', appWidget: 'ORDERS', widgetMd });

  const frame: Panel & { showToolIcon(flags: ToolFlags): void } =
    activateContainer.mock.lastCall?.[0];
  expect([frame.name, frame.title, frame.collapsed]).toEqual(['wrapper-owner', 'Bids', true]);
  expect(build).not.toHaveBeenCalled();
  frame.render(document.body);
  // The title "Bids" and the content "Two bids" follow each other without a space.
  expect(frame.element.textContent).toBe('BidsTwo bids');
  expect(frame.body.checkVisibility()).toBe(true);

  frame.showToolIcon({ TOOLS_IND: true });
  // The flags take effect with a delay of at most 550 ms, so the tool is still hidden right after
  // the call.
  expect(frame.tool('pin')?.isVisible()).toBe(false);
  vi.advanceTimersByTime(550);
  expect(frame.tool('pin')?.isVisible()).toBe(true);
  frame.tool('maximize')?.element.click();
  expect(document.querySelector('.maxwindow')?.textContent).toContain('Two bids');
  // Asks for another delayed update just before the frame ends. No timer may be left once that
  // delay has passed.
  frame.showToolIcon({});
  frame.destroy();
  expect(document.querySelector('.maxwindow')).toBeNull();
  vi.advanceTimersByTime(550);
  expect(vi.getTimerCount()).toBe(0);
});

test.each(['element', 'selector'])(
  'a widget fills the %s of business code, and ends with it',
  (kind) => {
    const mv = new Panel({ html: 'Two bids', header: false });
    const setParentHeight = vi.fn();
    vq.view = { appRegisterMap: { BIDS: () => ({ mv, setParentHeight }) } };
    const box = Object.assign(document.createElement('div'), { id: 'bids' });
    // This becomes the clientHeight that setParentHeight gets. An empty element without it would
    // be 0 high, and the call would be left out.
    box.style.height = '200px';
    document.body.append(box);
    const containerPanel = kind === 'element' ? box : '#bids';
    showDynamicWidget({ renderTo: 'CUSTOM', widgetId: 'BIDS', containerPanel, widgetMd });
    expect([box.textContent, setParentHeight.mock.calls]).toEqual(['Two bids', [[200]]]);
    $(box).remove();
    expect(mv.isDestroyed).toBe(true);
  },
);

test('a form gets a widget into its own panel, ten rows high', () => {
  vq.view = { appRegisterMap: { BIDS: () => ({ mv: new Panel() }) } };
  const container = new Panel({ renderTo: document.body });
  Object.assign(container, { resizableInd: 'Y' });
  new vq.lib.dynamicWidgetFormRenderer({ itemId: 'BIDS', container });
  container.doLayout();
  // The widget is an empty panel, so this height can't come from its content.
  expect(container.items.map(({ itemId, element }) => [itemId, element.offsetHeight])).toEqual([
    ['BIDS', 258],
  ]);
  expect(container.element.querySelector('.vq-resizer')).not.toBeNull();
  expect(container.tool('close')?.isVisible()).toBe(true);
});
