import type { ContainerSettings, Item } from '../base/container';
import type { Panel } from './panel';
import type { Tool } from './tool';

export interface ToolSettings {
  /** The id, which also decides the icon. */
  id: string;
  /** The tool's tip, which is also its name. */
  qtip?: string;
  iconCls?: string;
  /** With one of these two, the tool starts hidden. */
  hidden?: boolean;
  renderHidden?: boolean;
  handler?(event: Event, element: HTMLElement, panel: Panel, tool: Tool): unknown;
  scope?: unknown;
}

export interface PanelSettings extends ContainerSettings {
  title?: string;
  iconCls?: string;
  /** By default a panel with a title or tools has a header. */
  header?: boolean;
  border?: boolean;
  frame?: boolean;
  bodyCls?: string;
  bodyStyle?: string;
  /** A bar, or the items of one. A text makes a label. */
  tbar?: Item | (Item | string)[];
  bbar?: Item | (Item | string)[];
  buttons?: Item[];
  buttonAlign?: 'start' | 'center' | 'end';
  tools?: ToolSettings[];
  collapsible?: boolean;
  collapsed?: boolean;
  draggable?: boolean;
}
