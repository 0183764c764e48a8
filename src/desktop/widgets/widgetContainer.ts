import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { ContainerSettings } from '../toolkit/base/container';
import type { Panel } from '../toolkit/panel/panel';
import type { WidgetSettings } from './widget';

/** The settings that a layout passes to the container of its widgets. */
export interface WidgetContainerSettings extends ContainerSettings {
  xtype: 'quorvel-stack' | 'quorvel-twocolumn' | 'quorvel-threecolumn';
  /** The id of the layout. */
  itemId: string;
  childWidgets: WidgetSettings[];
  /** The share of each column, as a percentage or as a fraction. */
  proportion: (number | string)[];
  totalColumns?: number;
  /** The least height of the container. */
  containerHeight?: number;
}

/** Holds the widgets of a layout in columns. */
export interface WidgetContainer extends Panel {
  appMVRegistry: AppMVRegistry;
  defaultWidget?: string;
  /** Opens a closed widget again. */
  addWidget(widgetId: string): void;
  /** Removes all widgets. */
  removeChildren(): void;
  /** Makes the container as high as its highest column. */
  resetHeight(): void;
  /** Adapts the container to a new height of the layout, which its only widget fills. */
  fitInto(height: number): void;
}
