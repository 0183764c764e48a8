import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { Panel } from '../toolkit/panel/panel';
import type { WidgetContainer } from '../widgets/widgetContainer';

interface LayoutOperations {
  /** Shows the widgets of the present metadata. */
  renderWidgets(): void;
  removeWidgets(): void;
}

/** The panel of one layout in a workspace. Its first child contains the widgets while they are on show. */
export interface LayoutPanel extends Panel, LayoutOperations {
  reloadWidgetCatalog?(): void;
  /** "A" if the launch of an app has opened the layout, "L" if the user has. */
  loadingMode?: 'A' | 'L';
}

/** Contains the layouts of a workspace. Its methods concern the layout on show. */
export interface LayoutBox extends Container, LayoutOperations {
  getWidgetContainer(): WidgetContainer | undefined;
}

const suffix = '_LAYOUT_CONTAINER';

export const panelIdOf = (layoutId: string): string => `${layoutId}${suffix}`;

/** Returns the id of a panel's layout. For other panels that is an empty text. */
export function getLayoutId(panelId = ''): string {
  return panelId.slice(0, Math.max(panelId.indexOf(suffix), 0));
}

/** Returns the id of a widget's layout. A widget inside another one only finds it by its owners. */
export function layoutIdOf(widget: Component & { LAYOUT_ID?: string }): string {
  const panel = widget.findOwner(({ itemId }) => getLayoutId(itemId) !== '');
  return widget.LAYOUT_ID ?? getLayoutId(panel?.itemId);
}

/** Says whether a panel stands among others that show at the same time. */
export const isStacked = ({ owner }: LayoutPanel): boolean =>
  owner !== undefined && 'wsLayout' in owner && owner.wsLayout === 'STACK';
