import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { ContainerSettings } from '../toolkit/base/container';
import type { Panel } from '../toolkit/panel/panel';
import type { WidgetSettings } from './widget';

/** A layout gives these to the container of its widgets. */
export interface WidgetContainerSettings extends ContainerSettings {
  xtype: 'quorvel-stack' | 'quorvel-twocolumn' | 'quorvel-threecolumn';
  /** Is the id of the layout. */
  itemId: string;
  childWidgets: WidgetSettings[];
  /** Has the share of each column, in per cent or as a fraction. */
  proportion: (number | string)[];
  totalColumns?: number;
  /** The container is never lower than this. */
  containerHeight?: number;
}

/** Holds the widgets of a layout in columns. */
export interface WidgetContainer extends Panel {
  appMVRegistry: AppMVRegistry;
  defaultWidget?: string;
  /** Puts a closed widget back. */
  addWidget(widgetId: string): void;
  /** Takes all widgets out. */
  removeChildren(): void;
  /** Makes the container as high as its highest column. */
  resetHeight(): void;
  /** The layout has got another height, and its only widget goes on filling it. */
  fitInto(height: number): void;
}
