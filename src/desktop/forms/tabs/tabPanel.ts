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
import { endTyping } from '#kit/document/endTyping';
import { type Component, registerType } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import { Tabs } from '../../toolkit/tabs/tabs';
import { findItems, itemsIn } from '../items/findItems';
import { formItem } from '../items/formItem';
import { checkItems } from '../wrapper/checkItems';
import { type TabInnerPanel, tabIdOf, tabSettings } from './tabInnerPanel';
import './tabPanel.css';

/** Shows each of its forms as a tab. All of them are drawn at once, and are checked with the form. */
export class TabPanel extends formItem(Tabs) implements contract.TabPanel {
  declare itemId: string;
  /** Holds the configurations of the tabs. */
  declare children?: ItemConfig[];
  declare childItems: ItemConfig[];
  declare disabledTabs: string[];
  declare validOnSwitchInd?: string;
  declare ctxContainerInd?: string;
  declare mode: Mode;
  declare preInitConfig?: PreInitConfig | null;
  /** The next change leaves a tab unchecked. */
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

  /** Names the open tab by its form. */
  get activeTabId(): string {
    return (this.getActiveTab() as TabInnerPanel | undefined)?.formId ?? '';
  }

  /** Business code may hold the open tab with this. */
  setSwitchTabOnClose(flag: boolean): void {
    this.switchesTabs = flag;
  }

  getSwitchTabOnClose(): boolean {
    return this.switchesTabs;
  }

  /** Says whether the form lets the user go from one tab to another. */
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

  activateTab(formId: string): void {
    const tab = this.getComponent(tabIdOf(formId));
    if (tab) this.setActiveTab(tab);
    else LOGGER.error('No FormId is found ', formId);
  }

  /** Opens a tab that has a fault in it, whatever is wrong in the one that is open. */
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

  /** The tab opens once its form has come. */
  addTabItem(given?: { formId?: string }): void {
    addTab(this, given, (tab) => {
      this.childItems = [...this.childItems, tab];
      this.add(tabSettings(tab));
      this.doLayout();
      this.manager.applyConditions();
      this.activateTab(tab.formId);
    });
  }

  removeTabItem(formId: string): void {
    const tab = removeTab(this, formId);
    if (!tab) return;
    this.childItems = this.childItems.filter((one) => one.formId !== tab.formId);
    this.remove(tabIdOf(tab.formId));
  }

  // The shared rules for lists of tabs ask for these.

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

  /** No tab opens while the others go away. */
  override beforeDestroy(): void {
    this.switchesTabs = false;
    super.beforeDestroy();
  }

  /** The strip stays in sight while a long tab scrolls. The next tab then begins below it. */
  private showBeginning(): void {
    const strip = this.stripEnd.parentElement as Element;
    const isScrolled = strip.getBoundingClientRect().top > this.element.getBoundingClientRect().top;
    if (isScrolled) this.element.scrollIntoView();
  }
}

registerType('wux-tabpanel', TabPanel);
publish('varnel.formElement.TabPanel', TabPanel);
