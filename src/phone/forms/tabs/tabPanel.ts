// With this template already loaded, the strip is drawn at once, and the form is complete when it
// is attached.
import '../../layouts/tabStrip/TabLayoutTemplate.vqtpl';
import '../../layouts/tabStrip/tabLayout';
import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { FormDefinition } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/panels';
import { VFCR } from '#forms/formComponentRegistry';
import { rowOf } from '#forms/rows/fieldAddress';
import {
  announceTab,
  isTabChangeAllowed,
  setTabEnabled,
  type TabChange,
} from '#forms/tabs/tabChange';
import { addTab, removeTab } from '#forms/tabs/tabList';
import { addedTabOf, tabLabelOf, wizardOf } from '#forms/tabs/tabSettings';
import { mayLeaveTab, tabOf } from '#forms/tabs/tabValidity';
import { PageIds } from '#kit/document/elements/pageIds';
import { endTyping } from '#kit/document/forms/endTyping';
import { showFirstFault } from '#kit/document/forms/showFirstFault';
import { $ } from '#kit/document/jquery';
import type { TabLayout, TabLayoutConfiguration } from '../../layouts/tabStrip/tabLayout';
import { Wizard } from '../../layouts/tabStrip/wizard';
import { createBox, createCell } from '../cells';
import { ItemContainer } from '../itemContainer';
import { Shelf } from './shelf';

const idOf = ({ itemId, formId }: ItemConfig) => itemId || formId;

/** Shows one of its forms at a time, as a tab or as the step of a wizard. */
export class TabPanel extends ItemContainer implements contract.TabPanel {
  declare childItems: ItemConfig[];
  declare activeTabId: string;
  declare disabledTabs: string[];
  declare configData: this;
  declare activeClass: string;
  declare implementationSubstring: string;
  formTabLayoutObj?: TabLayout;
  declare pageIds: PageIds;
  declare private shelf: Shelf;
  /** Holds the strip and the open tab. It is replaced whenever tabs are added or removed. */
  private strip?: HTMLElement;
  private content?: HTMLElement;

  protected draw(cell: HTMLElement): void {
    this.parentObj = cell;
    this.configData = this;
    this.childItems = [];
    this.activeTabId = '';
    this.disabledTabs = [];
    this.activeClass = 'active1';
    this.implementationSubstring = `formTab_${this.itemId}`;
    this.pageIds = new PageIds(this);
    this.shelf = new Shelf(cell, this.itemIndex, this.formManager);
    if (this.children?.length) this.getMultiAppLayout();
    else LOGGER.info('No tabs are configured in the Tab Form Panel');
  }

  /** Builds the strip, which opens its first tab, or the one of this form. */
  getMultiAppLayout(formId = String(this.defaultActiveTab)): void {
    this.closeTab();
    if (this.strip) $(this.strip).remove();
    this.strip = createBox('vq-form__tabs');
    this.parentContainer.prepend(this.strip);
    this.childItems = this.createItems();
    const first = tabOf(this, formId);
    const way = wizardOf(this);
    const config: TabLayoutConfiguration = {
      parent_elem: this.strip,
      defaultActiveTab: first ? idOf(first) : (this.defaultActiveTab ?? 0),
      activationHandler: (...given) => this.activateFormChild(...given),
      deactivationHandler: (tabId) => this.validateForm(tabId),
      showFault: () => this.content && showFirstFault(this.content),
      implementationSubstring: this.implementationSubstring,
      presentation: false,
      activeClass: this.activeClass,
      itemList: this.childItems.map((tab) => ({
        ITEM_ID: idOf(tab),
        // The strip writes plain text, but the labels of a form are markup.
        ITEM_LABEL: plainText(tabLabelOf(tab)),
        IS_ENABLED: !this.disabledTabs.includes(tab.formId),
      })),
      parentScope: this,
      wizard: way && ((tabs) => new Wizard(way, tabs)),
    };
    const criteria = { COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' } as const;
    this.formTabLayoutObj = VLCR.createInstance(criteria, config) as TabLayout | undefined;
    // A handler of the first tab may have disabled others while the strip was being built.
    for (const formId of this.disabledTabs) this.enableTab(this.itemId, formId, false);
  }

  /** Tells the strip whether the user may leave this tab. */
  validateForm(tabId: string): void {
    const row = rowOf({ index: this.multiFormIndex, multiFormId: this.multiformId });
    const mayLeave = mayLeaveTab(this.formManager, this, tabId, ...row);
    if (this.formTabLayoutObj) this.formTabLayoutObj.isTabFormValid = mayLeave;
  }

  /** Draws the form of a tab again. The callback updates a wizard's progress bar. */
  activateFormChild(
    tabId: string,
    contentId: string,
    _panel: object,
    position: number,
    done?: (panel: this) => void,
  ): void {
    this.closeTab();
    const tab = this.childItems[position];
    const selector = `[data-item-id="${CSS.escape(contentId)}"]`;
    const content = this.strip?.querySelector<HTMLElement>(selector);
    if (!tab || !content || this.hasEnded) return;
    if (!tab.xtype) {
      LOGGER.error('Unknow form type registered', tab.itemId, tab.itemType);
      return;
    }
    this.content = content;
    this.activeTabId = tabId;
    const offPage = createBox('');
    offPage.append(createCell(tabId, tab.xtype));
    this.formElementsCall(
      { ...tab, itemId: tabId },
      offPage,
      this.multiFormIndex,
      this.multiformId,
    );
    content.append(...offPage.children);
    this.shelf.noteStates(content);
    // The first tab opens while the panel is built. A handler that throws must not prevent that.
    runSafely(() => {
      if (announceTab(this.formManager, this.itemId)) done?.(this);
    });
  }

  executeHandlers(change: TabChange): boolean {
    if (isTabChangeAllowed(this.formManager, this.itemId, change)) return true;
    for (const entry of this.formTabLayoutObj?.entries ?? []) entry.querySelector('a')?.blur();
    return false;
  }

  /** The strip changes the tab as after a tap, so it asks the handler a second time. */
  activateTab(_panelId: string, formId: string): false | undefined {
    if (this.content) endTyping(this.content);
    const oldTabId = tabOf(this, this.activeTabId)?.formId;
    if (!this.executeHandlers({ newTabId: formId, oldTabId })) return false;
    const tab = tabOf(this, formId);
    if (tab) this.formTabLayoutObj?.openItem(idOf(tab));
  }

  enableTab(_panelId: string, formId: string, flag: unknown): void {
    const isEnabled = setTabEnabled(this, formId, flag);
    const tab = tabOf(this, formId);
    if (tab) this.formTabLayoutObj?.enableItem(idOf(tab), isEnabled);
  }

  prepareConfig(definition: Partial<FormDefinition>): FormDefinition {
    return addedTabOf(definition);
  }

  addTabItem(config?: { formId?: string } | null): false | undefined {
    return addTab(this, config, ({ formId }) => {
      this.getMultiAppLayout();
      this.activateTab(this.itemId, formId);
    });
  }

  removeTabItem(tabId: string, next?: string): false | undefined {
    const tab = removeTab(this, tabId);
    if (!tab) return false;
    this.getMultiAppLayout(next);
    this.shelf.drop(idOf(tab));
  }

  private closeTab(): void {
    const { content } = this;
    if (!content) return;
    this.content = undefined;
    endTyping(content);
    this.shelf.keepFrom(content, this.activeTabId);
    $(content).empty();
  }
}

publish('vq.lib.TabPanel', TabPanel);
VFCR.registerFormCmp({ COMP_TYPE: 'wux-tabpanel' }, TabPanel);
