/*
 * Checks what a frame shows in a window when it is maximized. For a chart the factory builds a
 * second widget and the frame keeps its own, while a form moves into the window itself and returns
 * when that closes. The class Copy takes the place of the usual widget class and records what is
 * built, so a test can tell the two ways apart.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { Panel } from '../../toolkit/panel/panel';
import type { Window } from '../../toolkit/windows/window';
import { registerWidgetClass } from '../building/widgetFactory';
import { WidgetManager } from '../multiView/widgetManager';
import type { WidgetPanel } from '../widget';
import { createWidget, drawFrame } from './frameFixture';

/**
 * Shared by the tests. The one for charts empties it with splice, so the one for forms can expect
 * a length of 0.
 */
const built: WidgetPanel[] = [];

class Copy {
  mv = new Panel({ itemId: 'ORDERS', html: 'Copy' }) as WidgetPanel;
  constructor() {
    built.push(this.mv);
  }
}

beforeAll(() => {
  registerWidgetClass('single', Copy);
  // Vitest runs the returned function after the last test, which puts the usual class back.
  return () => registerWidgetClass('single', WidgetManager);
});

/**
 * Holds once the frame is maximized, when the window has become the owner of the panel.
 */
const windowOf = (widget: Panel) => widget.owner as Window;

const widgetWith = (FLD_VIEW_TYPE: ViewType, more: object = {}) =>
  createWidget({
    mvh: {
      getSelectedViewMd: () => ({ VIEW_MD: { FLD_VIEW_TYPE } }),
      saveState() {},
      ...more,
    } as never,
  });

test('a chart is copied as it stands, and the frame keeps its own', async () => {
  const getState = vi.fn();
  const chart = { isChartAvailable: () => true, getState };
  const widget = widgetWith('CHART', { getPanelCmp: () => chart });
  const { frame } = drawFrame({}, widget);
  frame.handleMaximize();
  const [copy] = built.splice(0) as [WidgetPanel];
  const window = windowOf(copy);
  expect(copy.isParentPortlet).toBe(true);
  expect(getState.mock.calls).toEqual([[{ isMaximized: true }]]);
  window.element.dispatchEvent(new Event('focus'));
  const shown = () => Object.values(window.toolMap).filter((tool) => tool.isVisible());
  // All flags are set, yet the window shows just its pin and close tools and doesn't start
  // collapsed.
  (window as Window & { showToolIcon(flags: object): void }).showToolIcon({
    TOOLS_IND: true,
    MAXIMIZE_IND: true,
    INIT_COLLAPSED: true,
  });
  expect(shown().map(({ id }) => id)).toEqual(['pin', 'close']);
  expect(window.collapsed).toBeFalsy();
  await userEvent.keyboard('{Escape}');
  expect([window.isDestroyed, copy.isDestroyed, frame.widget]).toEqual([true, true, widget]);
  expect(getState).toHaveBeenLastCalledWith({ isMaximized: false });
});

test('a form moves into the window and back, with all that was typed', async () => {
  const widget = widgetWith('FORM');
  const { frame } = drawFrame({}, widget);
  const input = widget.contentElement.appendChild(document.createElement('input'));
  input.value = 'Twelve';
  frame.handleMaximize();
  const window = windowOf(widget);
  // Nothing was built, and the frame has no widget while the form is in the window.
  expect([built.length, frame.widget, window.element.contains(input)]).toEqual([
    0,
    undefined,
    true,
  ]);
  expect(window.body.clientHeight - widget.getHeight()).toBeLessThan(20);
  await userEvent.keyboard('{Escape}');
  // The form grew to fill the window, so its earlier height has to be restored.
  expect(widget.getHeight()).toBe(100);
  expect([window.isDestroyed, frame.widget]).toEqual([true, widget]);
  // Typed text lives in the input element and not in its markup, so finding it here shows that the
  // same element came back.
  expect(frame.element.querySelector('input')?.value).toBe('Twelve');
});

test('the window goes with its frame', () => {
  const { frame } = drawFrame({}, widgetWith('FORM'));
  frame.handleMaximize();
  // The window holds the widget of the frame, so it must not outlive the frame.
  frame.destroy();
  expect(document.querySelector('.maxwindow')).toBeNull();
});
