import { vi } from 'vitest';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { Panel } from '../toolkit/panel/panel';
import { widgetFactory } from '../widgets/building/widgetFactory';
import type { WidgetPanel } from '../widgets/widget';
import type { LayoutSettings, MultiWidgetLayout } from './layouts';
import './multiWidget.css';

/** A widget that stores its heights: the first, and then each later one. */
export class PlainWidget extends Panel {
  readonly heights: number[] = [];

  updateHeight(height: number): void {
    this.heights.push(height);
  }
}

/** Adds a layout to a panel, as the outer widget does. All of its children are plain widgets. */
export function openLayout<Layout extends MultiWidgetLayout>(
  LayoutClass: new (settings: LayoutSettings) => Layout,
  childWidgets: ChildWidget[],
  settings: object = {},
) {
  const built: PlainWidget[] = [];
  const getWidget = vi.spyOn(widgetFactory, 'getWidget').mockImplementation(({ WIDGET_ID }) => {
    const mv = new PlainWidget({ itemId: WIDGET_ID, html: WIDGET_ID });
    built.push(mv);
    return { mv: mv as WidgetPanel, setParentHeight: (height) => void mv.heights.push(height) };
  });
  const owner = Object.assign(new Panel({ layout: 'fit', width: 1000 }), {
    showToolIcon: vi.fn(),
    getToolsMap: () => ({ pin: {} }),
  });
  const appMVRegistry = new AppMVRegistry();
  const layout = new LayoutClass({
    ...{ itemId: 'BOX', cls: 'multiapp', border: true, height: 600, applyParentHeight: false },
    ...{ childWidgets, appMVRegistry, mymv: owner, isContainerWidget: true },
    ...settings,
  } as unknown as LayoutSettings);
  const frame = new Panel({
    cls: 'x-portlet',
    ...{ width: 1000, height: 600, layout: 'fit' },
    renderTo: document.body,
  });
  owner.add(layout);
  frame.add(owner);
  frame.doLayout();
  return {
    layout,
    owner,
    frame,
    built,
    getWidget,
    appMVRegistry,
    /** Returns the heights that each child has got so far. */
    heights: () => Object.fromEntries(built.map(({ itemId, heights }) => [itemId, heights])),
    /** Returns the area of a child in the layout: its offset, width and height. */
    areaOf(widgetId: string): number[] {
      const child = built.findLast(({ itemId }) => itemId === widgetId);
      const { left, top, width, height } = child?.element?.getBoundingClientRect() ?? new DOMRect();
      const box = layout.element.getBoundingClientRect();
      return [left - box.left, top - box.top, width, height].map(Math.round);
    },
  };
}
