import type { CommManager } from '#core/bus/commManager';
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { Item } from '../toolkit/base/container';
import type { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import type { MultiViewHeader } from '../widgets/header/headerTypes';
import type { WidgetPanel } from '../widgets/widget';
import type { MultiWidget } from './multiWidget';
import type { FrameTools } from './passCalls';

export type LayoutName =
  'TAB' | 'CARD' | 'SWITCH' | 'INDEXED' | 'EXPLORER' | 'STACK' | 'TWO-COLUMN';

/** The settings of every layout for a multi-widget. */
export interface LayoutSettings extends PanelSettings {
  /** The id of the multi-widget. */
  itemId: string;
  /** The children to show, in their order. */
  childWidgets: ChildWidget[];
  height: number;
  /** True if the height is given from outside, and the children must fit it. */
  applyParentHeight: boolean;
  /** Settings of business code for the children. */
  additionalConfig?: object;
  titleText: string;
  parentWidget: MultiWidget;
  mymv: WidgetPanel;
  isContainerWidget: true;
  commManager: typeof CommManager;
  /** The children register here, so that others find them. */
  appMVRegistry?: AppMVRegistry;
  /** The texts of the framework. */
  rbCommon?: Record<string, string>;
  errorbundle?: Record<string, string>;
  showErrWin(message?: string): void;
}

/** Shows the children of a multi-widget. The tools of the frame work on one of them. */
export interface MultiWidgetLayout extends Panel, FrameTools {
  updateHeight?(height: number): void;
  /** Returns the child on show. Layouts that show all children at once don't have this method. */
  getActiveChild?(): WidgetPanel | undefined;
  /** Returns the entries of the menu by which the user switches between the children. */
  getSwitchMenu?(header?: MultiViewHeader): Item[];
}

type LayoutClass = new (settings: LayoutSettings) => MultiWidgetLayout;

const layouts = new Map<string, LayoutClass>();

/** Registers a layout under the name that the metadata of multi-widgets has for it. */
export function registerWidgetLayout(name: LayoutName, layout: LayoutClass): void {
  layouts.set(name, layout);
}

export const findWidgetLayout = (name: string): LayoutClass | undefined => layouts.get(name);
