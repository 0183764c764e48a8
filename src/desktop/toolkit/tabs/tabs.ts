import { type Component, registerType } from '../base/component';
import type { Item } from '../base/container';
import type { CardLayout } from '../layouts/cardLayout';
import '../layouts/cardLayout';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import { type StripSettings, TabStrip } from './tabStrip';
import './tabs.css';

export interface TabsSettings extends PanelSettings {
  /** The position or item id of the first open tab. */
  activeTab?: number | string;
  /** If true, the strip has no background of its own. */
  plain?: boolean;
  headerCfg?: StripSettings;
}

/** A panel that shows one of its children at a time, with a strip of handles that open them. */
export class Tabs extends Panel {
  declare layout: CardLayout;
  activeTab?: number | string;
  plain?: boolean;
  headerCfg?: StripSettings;
  declare private strip: TabStrip;

  constructor(settings?: TabsSettings) {
    super(settings);
  }

  override initComponent(): void {
    this.layout = 'card' as unknown as CardLayout;
    this.layoutConfig = { activeChild: this.activeTab };
    this.strip = new TabStrip(this, (tab) => this.setActiveTab(tab));
    super.initComponent();
  }

  /** The element after the last tab. */
  get stripEnd(): HTMLElement {
    return this.strip.end;
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, headerElement, strip, plain, headerCfg } = this;
    element.classList.add('vq-tabs');
    strip.element.classList.toggle('vq-plain', Boolean(plain));
    if (headerCfg) strip.dress(headerCfg);
    if (headerElement) headerElement.after(strip.element);
    else element.prepend(strip.element);
  }

  override insert(position: number, item: Item): Component | undefined {
    const child = super.insert(position, item);
    this.strip.update();
    return child;
  }

  /** When the open tab is removed, the first one opens. */
  override onRemove(child: Component): void {
    super.onRemove(child);
    this.strip.update();
    if (child === this.layout.activeChild) this.doLayout();
  }

  override doLayout(): void {
    super.doLayout();
    this.strip.update(this.getActiveTab());
  }

  getActiveTab(): Component | undefined {
    return this.layout.getActiveChild();
  }

  /** Opens a tab, unless a listener of "beforetabchange" refuses. */
  setActiveTab(key: number | string | Component): void {
    const tab = this.getComponent(key);
    const current = this.getActiveTab();
    if (!tab || tab === current) return;
    if (!this.fireEvent('beforetabchange', this, tab, current)) return;
    this.layout.showChild(tab);
    this.fireEvent('tabchange', this, tab);
  }

  activate(key: number | string | Component): void {
    this.setActiveTab(key);
  }
}

registerType('tabs', Tabs);
