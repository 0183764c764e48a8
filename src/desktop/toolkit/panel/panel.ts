import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { Component, create, registerType } from '../base/component';
import { Container, type Item } from '../base/container';
import { PanelHeader } from './panelHeader';
import type { PanelSettings, ToolSettings } from './panelTypes';
import { panelPrintData } from './printData';
import { Tool } from './tool';
import './panel.css';

/** A container with a title bar, tools and bars around its body. */
export class Panel extends Container {
  title?: string;
  iconCls?: string;
  header?: boolean;
  border?: boolean;
  frame?: boolean;
  bodyCls?: string;
  bodyStyle?: string;
  tbar?: PanelSettings['tbar'];
  bbar?: PanelSettings['bbar'];
  buttons?: Item[];
  buttonAlign?: PanelSettings['buttonAlign'];
  /** The settings of the tools until the panel is drawn, and then the tools by their ids. */
  tools?: ToolSettings[] | Record<string, Tool>;
  collapsible?: boolean;
  collapsed?: boolean;

  declare body: HTMLElement;
  topBar?: Component;
  bottomBar?: Component;
  /** The bar with the buttons at the foot. */
  buttonBar?: Component;
  /** The tools by their ids. */
  declare toolMap: Record<string, Tool>;
  protected heading?: PanelHeader;

  constructor(settings?: PanelSettings) {
    super(settings);
  }

  override initComponent(): void {
    const { title, iconCls, header, buttons, buttonAlign = 'end' } = this;
    if (header !== false) this.heading = new PanelHeader(header, iconCls);
    this.heading?.setTitle(title);
    this.toolMap = {};
    for (const tool of (this.tools ?? []) as ToolSettings[]) this.addTool(tool);
    // The panel may bring its own tool for this.
    if (this.collapsible && !this.tool('toggle')) {
      this.addTool({ id: 'toggle', handler: () => this.toggleCollapse() });
    }
    // The children may already set the title or add tools, so the header has to exist by now.
    super.initComponent();
    this.topBar = this.createBar(this.tbar);
    this.bottomBar = this.createBar(this.bbar);
    this.buttonBar = this.createBar(
      buttons && ({ cls: 'vq-foot', items: buttons, buttonAlign } as Item),
    );
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const { bodyCls = '', bodyStyle = '' } = this;
    this.element ??= document.createElement('div');
    this.body = document.createElement('div');
    this.body.className = `vq-panel-body ${bodyCls}`.trim();
    this.body.style.cssText = bodyStyle;
    this.element.classList.add('vq-panel');
    if (this.border || this.frame) this.element.classList.add('vq-panel-framed');
    if (this.headerElement) this.element.append(this.headerElement);
    this.element.append(this.body);
    super.onRender(parent, before);
    this.topBar?.render(this.element, this.body);
    this.bottomBar?.render(this.element);
    this.buttonBar?.render(this.element);
    this.tools = this.toolMap;
    this.showCollapsed();
  }

  /** Missing only if the panel was told to have none. */
  get headerElement(): HTMLElement | undefined {
    return this.heading?.element;
  }

  override get contentElement(): HTMLElement {
    return this.body ?? this.element;
  }

  setTitle(title: string): void {
    this.title = title;
    this.heading?.setTitle(title);
    this.fireEvent('titlechange', this, title);
  }

  tool(id: string): Tool | undefined {
    return this.toolMap[id];
  }

  /** Adds a tool, or replaces the one with the same id. */
  addTool(settings: ToolSettings): Tool {
    this.removeTool(settings.id);
    const tool = new Tool(this, settings);
    this.toolMap[tool.id] = tool;
    this.heading?.addTool(tool);
    return tool;
  }

  removeTool(id: string): void {
    const tool = this.tool(id);
    if (!tool) return;
    delete this.toolMap[id];
    this.heading?.removeTool(tool);
  }

  collapse(): void {
    if (this.collapsed || !this.fireEvent('beforecollapse', this)) return;
    this.collapsed = true;
    this.showCollapsed();
    this.fireEvent('collapse', this);
  }

  expand(): void {
    if (!this.collapsed || !this.fireEvent('beforeexpand', this)) return;
    this.collapsed = false;
    this.showCollapsed();
    this.doLayout();
    this.fireEvent('expand', this);
  }

  toggleCollapse(): void {
    if (this.collapsed) this.expand();
    else this.collapse();
  }

  /** A collapsed panel lays out when it opens, unless its settings ask to draw hidden children, too. */
  override doLayout(): void {
    for (const bar of this.bars) bar.doLayout();
    if (!this.collapsed || this.drawAll) super.doLayout();
  }

  /** Returns the height of all that lies outside the body. */
  getFrameHeight(): number {
    return this.body ? this.getHeight() - this.body.offsetHeight : 0;
  }

  getInnerWidth(): number {
    return this.body?.offsetWidth ?? this.getWidth();
  }

  getInnerHeight(): number {
    return this.getHeight() - this.getFrameHeight();
  }

  getPrintData(): unknown {
    return panelPrintData(this);
  }

  protected override destroyChildren(): void {
    super.destroyChildren();
    for (const bar of this.bars) bar.destroy();
  }

  private get bars(): Component[] {
    return [this.topBar, this.bottomBar, this.buttonBar].filter((bar) => bar !== undefined);
  }

  /** Makes a bar. It isn't one of the panel's items, but the panel is its owner. */
  private createBar(given?: PanelSettings['tbar']): Component | undefined {
    if (!given) return undefined;
    const settings = isArray(given) ? { items: given } : given;
    if (!(settings instanceof Component)) return create({ ...settings, owner: this }, 'toolbar');
    settings.owner = this;
    return settings;
  }

  private showCollapsed(): void {
    const isCollapsed = Boolean(this.collapsed);
    this.element?.classList.toggle('vq-collapsed', isCollapsed);
    const toggle = this.collapsible && this.tool('toggle');
    if (!toggle) return;
    toggle.element.ariaExpanded = String(!isCollapsed);
    toggle.setName(
      isCollapsed
        ? frameworkText('LBL_EXPAND', 'Expand')
        : frameworkText('LBL_COLLAPSE', 'Collapse'),
    );
  }
}

registerType('panel', Panel);
