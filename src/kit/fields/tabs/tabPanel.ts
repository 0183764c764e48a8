import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { options } from '#core/options';
import { drawnItems } from '#forms/checks/formWalk';
import { findFaults } from '#forms/checks/validateItems';
import type { FormDefinition } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/panels';
import type { CreatorConfig } from '#forms/definitions/formCreator';
import { rowOf } from '#forms/rows/fieldAddress';
import {
  announceTab,
  isTabChangeAllowed,
  setTabEnabled,
  type TabChange,
} from '#forms/tabs/tabChange';
import { addTab, removeTab } from '#forms/tabs/tabList';
import { addedTabOf, wizardOf } from '#forms/tabs/tabSettings';
import { mayLeaveTab, tabOf } from '#forms/tabs/tabValidity';
import { endTyping } from '../../document/forms/endTyping';
import { showFirstFault } from '../../document/forms/showFirstFault';
import { buildItems } from '../form/buildItems';
import { ItemContainer } from '../form/itemContainer';
import { TabPages } from './tabPages';
import { WizardButtons } from './wizardButtons';

/**
 * Shows one of its forms at a time, as a tab or as the step of a wizard. All of them are drawn at once, and only
 * the open one is checked with the form.
 */
export class TabPanel extends ItemContainer implements contract.TabPanel {
  declare tabPanelConfig: ItemConfig;
  children?: ItemConfig[];
  declare activeTabId: string;
  declare disabledTabs: string[];
  validOnSwitchInd?: string;
  declare runsTabHandlers: true;
  /** Holds the pages of the tabs. */
  declare tabParent: HTMLElement;
  declare private pages: TabPages;
  private wizard?: WizardButtons;

  protected override build(): void {
    const { config, wrapper, itemId } = this;
    this.tabPanelConfig = config;
    this.activeTabId = '';
    this.disabledTabs = [];
    this.runsTabHandlers = true;
    this.pages = new TabPages(this, (index) => this.choose(index));
    this.tabParent = this.pages.pages;
    wrapper.setAttribute('wux-type', 'formField_TABPANEL');
    wrapper.setAttribute('name', itemId);
    wrapper.append(this.pages.holder);
    this.childItems = this.createItems();
    const way = wizardOf(config);
    if (way) {
      this.wizard = new WizardButtons(this, way, {
        step: (by) => this.step(by),
        submit: () => {
          endTyping(this.tabParent);
          this.executeHandlers({ submitHandler: true });
        },
      });
    }
    for (const tab of this.childItems) this.draw(tab);
    if (this.childItems.length > 0) this.open(this.firstIndex);
    else LOGGER.info('No tabs are configured in the Tab Form Panel');
  }

  get tabContainer(): HTMLElement {
    return this.wrapper;
  }

  get oldFormId(): string {
    return this.activeTabId;
  }

  /** Checks all tabs that the user can open. The first one with a fault comes to the front. */
  override validate(): boolean {
    const row = rowOf(this.address);
    const find = (itemId: string) => this.formManager.findField(itemId, ...row);
    const wrong = this.childItems.findIndex(
      (tab) => this.canOpen(tab) && findFaults(drawnItems([tab], find)).length > 0,
    );
    if (wrong >= 0 && wrong !== this.activeIndex) this.open(wrong);
    return wrong < 0;
  }

  executeHandlers(change: TabChange): boolean {
    return isTabChangeAllowed(this.formManager, this.itemId, change);
  }

  /** Works like a tap on the head, also where a wizard leaves none to tap. */
  activateTab(_panelId: string, formId: string): false | undefined {
    const index = this.indexOf(formId);
    return index >= 0 && this.change(index) ? undefined : false;
  }

  enableTab(_panelId: string, formId: string, flag: unknown): void {
    setTabEnabled(this, formId, flag);
    this.showWay();
  }

  addTabItem(config?: { formId?: string } | null): false | undefined {
    return addTab(this, config, (tab) => {
      this.childItems = [...this.childItems, tab];
      this.draw(tab);
      this.showWay();
      this.activateTab(this.itemId, tab.formId);
    });
  }

  removeTabItem(tabId: string, nextId?: string): false | undefined {
    const tab = removeTab(this, tabId);
    if (!tab) return false;
    const removed = this.indexOf(tab.formId);
    const wasOpen = removed === this.activeIndex;
    this.childItems = this.childItems.filter((_, index) => index !== removed);
    // The buttons would end with the page in which they stand.
    this.wizard?.takeOff();
    this.pages.remove(removed);
    const next = nextId
      ? this.indexOf(nextId)
      : this.childItems.findIndex((one) => this.canOpen(one));
    if (wasOpen) this.open(Math.max(next, 0));
    else this.showWay();
  }

  prepareConfig(definition: Partial<FormDefinition>): FormDefinition {
    return addedTabOf(definition);
  }

  prepareFormCreatorConfig(): CreatorConfig {
    const { formId, model, manager, screenView, preInitConfig, mode } = this.config;
    return { formId, model, manager, screenView, preInitConfig, mode, metadata: this.config };
  }

  private get activeIndex(): number {
    return this.indexOf(this.activeTabId);
  }

  private get firstIndex(): number {
    const { defaultActiveTab } = this.config;
    const named = this.indexOf(String(defaultActiveTab));
    const index = named < 0 ? Number(defaultActiveTab ?? 0) : named;
    return this.childItems[index] ? index : 0;
  }

  private canOpen({ formId }: ItemConfig): boolean {
    return !this.disabledTabs.includes(formId);
  }

  private indexOf(formId: string): number {
    const tab = tabOf(this, formId);
    return tab ? this.childItems.indexOf(tab) : -1;
  }

  private draw(tab: ItemConfig): void {
    const { formManager, config } = this;
    const fields = this.pages.add(tab);
    buildItems([tab], { formManager, fields, additionalData: config.additionalData });
  }

  private choose(index: number): void {
    if (index === this.activeIndex || !this.pages.isEnabled(index)) return;
    if (!this.change(index)) this.showFault();
  }

  private step(by: 1 | -1): void {
    const targetIndex = this.activeIndex + by;
    const isChanged = this.change(targetIndex, { targetIndex, currIndex: this.activeIndex });
    if (isChanged) this.pages.readFromStart(targetIndex);
    else this.showFault();
  }

  private showFault(): void {
    const page = this.tabParent.children[this.activeIndex];
    if (page) showFirstFault(page);
  }

  /** Opens another tab if nothing speaks against it. */
  private change(index: number, indexes: Partial<TabChange> = {}): boolean {
    const newTabId = this.childItems[index]?.formId;
    if (!newTabId || this.disabledTabs.includes(newTabId)) return false;
    endTyping(this.tabParent);
    const change = { newTabId, oldTabId: this.activeTabId, isWizard: Boolean(this.wizard) };
    if (!this.executeHandlers({ ...change, ...indexes }) || !this.mayLeave(index)) return false;
    this.open(index);
    return true;
  }

  /** The way back is always free, and a wizard asks for a valid step only where the app is set to. */
  private mayLeave(target: number): boolean {
    const { formManager, activeTabId, wizard } = this;
    const isValid = mayLeaveTab(formManager, this, activeTabId, ...rowOf(this.address));
    const needsValidForm = !wizard || options.form.validateWizardStepChange;
    return isValid || target < this.activeIndex || !needsValidForm;
  }

  private open(index: number): void {
    this.activeTabId = this.childItems[index]?.formId ?? '';
    this.pages.open(index);
    this.showWay();
    // The first tab opens while the panel is built, which a handler that throws must not undo.
    runSafely(() => announceTab(this.formManager, this.itemId));
  }

  /** Shows which tabs the user can open from here, and the buttons that a wizard has at this step. */
  private showWay(): void {
    const { activeIndex: current, childItems, wizard } = this;
    const page = this.tabParent.children[current];
    if (page) wizard?.showAt(page, current, childItems.length);
    for (const [index, tab] of childItems.entries()) {
      const isReachable = index === current || wizard?.isReachable(index, current);
      this.pages.setEnabled(index, isReachable !== false && this.canOpen(tab));
    }
  }
}
