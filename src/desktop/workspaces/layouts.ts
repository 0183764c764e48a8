import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { Panel } from '../toolkit/panel/panel';
import type { WidgetContainer } from '../widgets/widgetContainer';

interface LayoutOperations {
  /** Shows the widgets, from what the metadata says by now. */
  renderWidgets(): void;
  removeWidgets(): void;
}

/** Stands for one layout of a workspace. Its first child holds the widgets while they are on show. */
export interface LayoutPanel extends Panel, LayoutOperations {
  reloadWidgetCatalog?(): void;
  /** Says who has opened the layout: "A" stands for the launch of an app, "L" for the user. */
  loadingMode?: 'A' | 'L';
}

/** Holds the layouts of a workspace. The operations mean the layout on show. */
export interface LayoutContainer extends Container, LayoutOperations {
  getWidgetContainer(): WidgetContainer | undefined;
}

const suffix = '_LAYOUT_CONTAINER';

export const panelIdOf = (layoutId: string): string => `${layoutId}${suffix}`;

/** Returns the empty text for what is no panel of a layout. */
export function getLayoutId(panelId = ''): string {
  return panelId.slice(0, Math.max(panelId.indexOf(suffix), 0));
}

/** Returns the id of the layout in which a widget stands. One inside another widget knows it only by its owners. */
export function layoutIdOf(widget: Component & { LAYOUT_ID?: string }): string {
  const panel = widget.findOwner(({ itemId }) => getLayoutId(itemId) !== '');
  return widget.LAYOUT_ID ?? getLayoutId(panel?.itemId);
}

/** Says whether a panel stands among others that show at the same time. */
export const isStacked = ({ owner }: LayoutPanel): boolean =>
  owner !== undefined && 'wsLayout' in owner && owner.wsLayout === 'STACK';
