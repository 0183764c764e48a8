import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { validateWithHandlers } from '#forms/checks/formValidity';
import { drawnItems } from '#forms/checks/formWalk';
import type { FormDefinition, Mode } from '#forms/contract/definition';
import type { ItemConfig, PreInitConfig } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/panels';
import { childItems } from '#forms/definitions/childItems';
import type { CreatorConfig } from '#forms/definitions/formCreator';
import { rowOf } from '#forms/rows/fieldAddress';
import { isTabChangeAllowed, runTabHandler, setTabEnabled } from '#forms/tabs/tabChange';
import { addTab, removeTab } from '#forms/tabs/tabList';
import { addedTabOf } from '#forms/tabs/tabSettings';
import { mayLeaveTab, type TabAddress } from '#forms/tabs/tabValidity';
import { endTyping } from '#kit/document/forms/endTyping';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { type Component, registerType } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import { Tabs } from '../../toolkit/tabs/tabs';
import type { Window } from '../../toolkit/windows/window';
import { findItems, itemsIn } from '../items/findItems';
import { formItem } from '../items/formItem';
import { checkItems } from '../wrapper/checkItems';
import { type TabInnerPanel, tabIdOf, tabSettings } from './tabInnerPanel';
import './tabPanel.css';

/** Shows each of its forms as a tab. All of them are drawn at once, and are checked with the form. */
export class TabPanel extends formItem(Tabs) implements contract.TabPanel {
  declare itemId: string;
  /** The configurations of the tabs. */
  children?: ItemConfig[];
  declare childItems: ItemConfig[];
  declare disabledTabs: string[];
  validOnSwitchInd?: string;
  ctxContainerInd?: string;
  declare mode: Mode;
  preInitConfig?: PreInitConfig | null;
  /** If true, the tab isn't checked at the next change. */
  declare skipValidation: boolean;
  declare private switchesTabs: boolean;

  override settingsOf(item: ItemConfig) {
    if (!item.children) {
      LOGGER.error('No child components configured for the tab panel', item.itemId);
    }
    const isContext = item.ctxContainerInd === 'Y';
    const tabs = childItems(item);
    return {
      ...super.settingsOf(item),
      cls: `wux-tabpanel ${isContext ? 'vq-context-tabs' : ''}`.trim(),
      bodyCls: 'wuxformtabpanel',
      border: !isContext,
      anchor: '100%',
      drawAll: true,
      childItems: tabs,
      disabledTabs: [],
      items: tabs.map(tabSettings),
    };
  }

  override initComponent(): void {
    this.skipValidation = false;
    this.switchesTabs = true;
    this.on('beforetabchange', this.verifyTabSwitchAccepted, this);
    if (this.ctxContainerInd === 'Y') {
      this.manager.setContextContainer(this);
      this.on('tabchange', this.showBeginning, this);
    }
    super.initComponent();
  }

  /** Returns the id of the open tab's form. */
  get activeTabId(): string {
    return (this.getActiveTab() as TabInnerPanel | undefined)?.formId ?? '';
  }

  /** With this, business code can keep the open tab open. */
  setSwitchTabOnClose(flag: boolean): void {
    this.switchesTabs = flag;
  }

  getSwitchTabOnClose(): boolean {
    return this.switchesTabs;
  }

  /** Says whether the form allows the change from one tab to another. */
  verifyTabSwitchAccepted(_tabs: Tabs, to?: TabInnerPanel, from?: TabInnerPanel): boolean {
    if (!this.switchesTabs || to?.disabled) return false;
    if (!to || !from) return true;
    endTyping(from.element);
    const { manager, itemId, skipValidation } = this;
    const mayLeave =
      skipValidation || mayLeaveTab(manager, this, from.formId, ...rowOf(this.address));
    this.skipValidation = false;
    const change = { newTabId: to.formId, oldTabId: from.formId };
    return mayLeave && isTabChangeAllowed(manager, itemId, change);
  }

  /** The strip stays under the pointer, also in a window. Where it can't, a second click would hit something else. */
  override setActiveTab(key: number | string | Component): void {
    const change = () => super.setActiveTab(key);
    const window = this.findOwner('window') as Window | undefined;
    if (window) window.changeContent(change);
    else change();
    dropSecondTap();
  }

  activateTab(formId: string): void {
    const tab = this.getComponent(tabIdOf(formId));
    if (tab) this.setActiveTab(tab);
    else LOGGER.error('No FormId is found ', formId);
  }

  /** Opens a tab with an error in it, even if the open one has errors, too. */
  bringForward(tab: Component): void {
    if (tab === this.getActiveTab()) return;
    this.skipValidation = true;
    this.setActiveTab(tab);
    this.skipValidation = false;
  }

  validateTab(tab: ItemConfig, record: TabAddress): boolean {
    const { manager, address } = this;
    const panel = this.getComponent(tabIdOf(tab.formId)) as Container;
    const find = (itemId: string) => findItems(itemsIn(panel, manager), { ...address, itemId })[0];
    return validateWithHandlers(
      (event) => runTabHandler(manager, event, tab.formId, record),
      record,
      () => checkItems(drawnItems([tab], find)),
    );
  }

  enableTab(formId: string, flag: unknown): void {
    const isEnabled = setTabEnabled(this, formId, flag);
    this.getComponent(tabIdOf(formId))?.setDisabled(!isEnabled);
  }

  /** Adds a tab, which opens when its form has loaded. */
  addTabItem(given?: { formId?: string }): void {
    addTab(this, given, (tab) => {
      this.childItems = [...this.childItems, tab];
      this.add(tabSettings(tab));
      this.doLayout();
      this.manager.applyConditions();
      this.activateTab(tab.formId);
    });
  }

  removeTabItem(formId: string, next?: string): void {
    const tab = removeTab(this, formId);
    if (!tab) return;
    if (next) this.layout.showChild(tabIdOf(next));
    this.childItems = this.childItems.filter((one) => one.formId !== tab.formId);
    this.remove(tabIdOf(tab.formId));
  }

  // The shared rules for lists of tabs call these methods.

  get formManager() {
    return this.manager;
  }

  prepareConfig(definition: FormDefinition) {
    return addedTabOf(definition);
  }

  prepareFormCreatorConfig(): CreatorConfig {
    const { formId, mode, model, manager, screenView, preInitConfig } = this;
    const metadata = this as unknown as ItemConfig;
    return { formId, mode, model, manager, screenView, preInitConfig, metadata };
  }

  /** Without this, another tab would open each time that one is destroyed. */
  override beforeDestroy(): void {
    this.switchesTabs = false;
    super.beforeDestroy();
  }

  /** Scrolls up to the beginning of the new tab. The strip stays in sight while a long tab scrolls. */
  private showBeginning(): void {
    const strip = this.stripEnd.parentElement as Element;
    const isScrolled = strip.getBoundingClientRect().top > this.element.getBoundingClientRect().top;
    if (isScrolled) this.element.scrollIntoView();
  }
}

registerType('wux-tabpanel', TabPanel);
publish('varnel.formElement.TabPanel', TabPanel);
