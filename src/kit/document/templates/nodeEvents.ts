import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import { childrenOf, type HierarchyNode } from '../../views/hierarchy';
import '../gestures/clickSeries';
import type { PressPosition } from '../gestures/longPress';
import '../gestures/longPress';

export interface NodeView {
  viewConf: WidgetOwner;
  /** Returns undefined once the view has ended. */
  nodeById(id: string): HierarchyNode | undefined;
  /** Shows what can be done with the node whose name is pressed. */
  openMenu(name: HTMLElement, node: HierarchyNode, press: PressPosition): void;
}

/** A widget raises different events for leaves and for nodes with children. */
const events = {
  click: [VWEC.ROW_CLICK, VWEC.GROUP_CLICK],
  doubleClick: [VWEC.ROW_DBLCLICK, VWEC.GROUP_DBLCLICK],
  press: [VWEC.CONTEXT_CLICK, VWEC.GROUP_CONTEXT_CLICK],
} as const;

/**
 * Turns the user's actions on the names of nodes into events of the widget, and has the view open
 * their menu.
 */
export function bindNodeEvents(names: JQuery, view: NodeView): void {
  const nodeOf = (name: Element) => view.nodeById(name.getAttribute('menu-id') ?? '');
  const raise = (node: HierarchyNode, [leafEvent, groupEvent]: readonly [string, string]) => {
    const children = childrenOf(node);
    if (children.length === 0) view.viewConf.raiseEvent(leafEvent, node.id, node);
    else view.viewConf.raiseEvent(groupEvent, node.id, node, children);
  };
  const raiseAt = (kind: 'click' | 'doubleClick') =>
    function (this: HTMLElement): void {
      const node = nodeOf(this);
      if (node) raise(node, events[kind]);
    };
  names.singleDoubleClick(null, raiseAt('click'), raiseAt('doubleClick'));
  names.on('longpress', (event) => {
    const node = nodeOf(event.currentTarget);
    if (!node) return;
    event.preventDefault();
    const { detail } = event.originalEvent as unknown as GlobalEventHandlersEventMap['longpress'];
    view.openMenu(event.currentTarget, node, detail);
    raise(node, events.press);
  });
}
