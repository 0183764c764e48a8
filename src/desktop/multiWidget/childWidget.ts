import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { Container } from '../toolkit/base/container';
import { createOwnWidget, fixHeight, nameView, showHeader } from '../widgets/building/createWidget';
import { widgetFactory } from '../widgets/building/widgetFactory';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import type { Widget } from '../widgets/widget';
import type { LayoutName } from './layouts';

/** In milliseconds. The user may return at once, and the next child is shown first. */
const removalDelay = 500;

interface ChildRules {
  /** True if the child may hold other widgets. It then gets its whole record, and no settings of business code. */
  canNest?: boolean;
  /** True if business code can't build the child itself. */
  isPlain?: boolean;
  flags: Partial<MultiView>;
}

/** The child has a title bar of its own, with its tools. */
const inside = { isParentPortlet: false, isLoadingToolsInside: true };

const rules: Record<LayoutName, ChildRules> = {
  TAB: { flags: { isLoadingToolsInside: false } },
  CARD: { flags: inside },
  SWITCH: { flags: { enableWidgetSwitch: true } },
  INDEXED: { flags: inside },
  EXPLORER: { flags: inside },
  STACK: { flags: inside, canNest: true, isPlain: true },
  'TWO-COLUMN': { flags: inside, canNest: true },
};

interface ParentLayout {
  additionalConfig?: object;
  appMVRegistry?: AppMVRegistry;
}

/** Builds a child of a multi-widget. Without a height it keeps its own. */
export function createChild(
  name: LayoutName,
  { additionalConfig, appMVRegistry }: ParentLayout,
  record: ChildWidget,
  height?: number,
): Widget {
  const { canNest, isPlain, flags } = rules[name];
  const { WIDGET_ID } = record;
  const ownWidget = isPlain
    ? undefined
    : createOwnWidget(WIDGET_ID, canNest ? undefined : additionalConfig);
  const entry = canNest ? record : { WIDGET_ID, additionalConfig };
  const widget = ownWidget ?? widgetFactory.getWidget(entry);
  fixHeight(widget, height);
  const view = widget.mv as MultiView;
  Object.assign(view, { loadingInContainer: true, draggable: false, ...flags });
  if (!canNest) view.additionalConfig ??= additionalConfig;
  appMVRegistry?.registerWidget(WIDGET_ID, view as object);
  if (!widget.isContainer && view.mvh) {
    nameView(view.mvh);
    showHeader(widget);
  }
  return widget;
}

/** Destroys the child of a slot that the user has left, unless a new one has replaced it by then. */
export function leaveChild(slot: Container): void {
  const [child] = slot.items;
  if (!child) return;
  slot.later(removalDelay, () => {
    try {
      child.destroy();
      slot.doLayout();
    } catch (error) {
      LOGGER.error('issue in Destroying', error);
    }
  });
}

/** Shows a child in its slot. An earlier one is destroyed first, since both use the same ids for header and grid. */
export function showChild(slot: Container, build: () => Widget): void {
  slot.removeAll();
  slot.add(build().mv);
  slot.doLayout();
}
