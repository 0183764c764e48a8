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

/** Every layout of a multi-widget is built from these. */
export interface LayoutSettings extends PanelSettings {
  /** Is the id of the multi-widget. */
  itemId: string;
  /** Are the children to show, in their order. */
  childWidgets: ChildWidget[];
  height: number;
  /** The height has been imposed from outside, and the children must fit it. */
  applyParentHeight: boolean;
  /** Business code hands these settings to the children. */
  additionalConfig?: object;
  titleText: string;
  parentWidget: MultiWidget;
  mymv: WidgetPanel;
  isContainerWidget: true;
  commManager: typeof CommManager;
  /** The children register here, so that others find them. */
  appMVRegistry?: AppMVRegistry;
  /** These hold the texts of the framework. */
  rbCommon?: Record<string, string>;
  errorbundle?: Record<string, string>;
  showErrWin(message?: string): void;
}

/** Shows the children of a multi-widget. The tools of the frame work on one of them. */
export interface MultiWidgetLayout extends Panel, FrameTools {
  updateHeight?(height: number): void;
  /** Returns the child on show. A layout that shows all of them at once has none. */
  getActiveChild?(): WidgetPanel | undefined;
  /** Returns the entries of the menu by which the user switches between the children. */
  getSwitchMenu?(header?: MultiViewHeader): Item[];
}

type LayoutClass = new (settings: LayoutSettings) => MultiWidgetLayout;

const layouts = new Map<string, LayoutClass>();

/** The metadata of a multi-widget choose its layout by this name. */
export function registerWidgetLayout(name: LayoutName, layout: LayoutClass): void {
  layouts.set(name, layout);
}

export const findWidgetLayout = (name: string): LayoutClass | undefined => layouts.get(name);
