import type { Component } from '../base/component';
import type { Container, ContainerSettings, Item } from '../base/container';

export interface ToolSettings {
  /** Picks the icon. */
  id: string;
  /** Is the tool's tip and its name. */
  qtip?: string;
  iconCls?: string;
  hidden?: boolean;
  handler?(event: Event, element: HTMLElement, panel: PanelLike, tool: ToolLike): unknown;
  scope?: unknown;
}

export interface ToolLike {
  readonly id: string;
  readonly element?: HTMLElement;
  setVisible(isVisible: boolean): void;
  isVisible(): boolean;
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
  /** A bar, or what stands in it. A text makes a label. */
  tbar?: Item | (Item | string)[];
  bbar?: Item | (Item | string)[];
  buttons?: Item[];
  buttonAlign?: 'start' | 'center' | 'end';
  tools?: ToolSettings[];
  collapsible?: boolean;
  collapsed?: boolean;
  draggable?: boolean;
}

/** Other parts of the toolkit need this much of a panel. */
export interface PanelLike extends Container {
  title?: string;
  headerElement?: HTMLElement;
  body: HTMLElement;
  topBar?: Component;
  bottomBar?: Component;
  collapsed?: boolean;
  setTitle(title: string): void;
  collapse(): void;
  expand(): void;
  /** Returns the height of all that lies outside the body. */
  getFrameHeight(): number;
  getInnerWidth(): number;
  getInnerHeight(): number;
  tool(id: string): ToolLike | undefined;
  addTool(settings: ToolSettings): ToolLike;
  removeTool(id: string): void;
}
