import { Lifetime } from '#core/components/lifetime';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import type { TabItem, Tabs, TabsConfig } from '#workspace/contract/tabs';
import '#kit/document/elements/removal';
import { designerWorkspace } from '#kit/layouts/designer';
import { isRightToLeft } from '#kit/layouts/direction';
import { leave } from '#kit/leaving/leave';
import { gatherTabs } from '#kit/responsive/overflowTabs';
import { drawTemplate } from '#kit/views/drawTemplate';
import { whenLoaded } from '#kit/windows/failedModule';
import { explainCutLabels } from '#workspace/multiApp/cutLabels';
import type { TabPanel, Wizard } from './wizard';
import './tabLayout.css';

/**
 * The parent draws the contents of the tabs. A form's panel and a container widget are also
 * notified before a change.
 */
type ParentScope = Partial<TabPanel> & {
  layoutType?: unknown;
  configData?: { WIDGET_ID?: string };
};

export interface TabLayoutConfiguration extends TabsConfig {
  activationHandler(
    itemId: string,
    contentItemId: string,
    parentScope: object,
    position: number,
    done?: (panel: TabPanel) => void,
  ): void;
  /** Sets `isTabFormValid` to false if the current item has errors. */
  deactivationHandler?(itemId: string): void;
  /** Leads the user to what keeps them from leaving the current item. */
  showFault?(): void;
  /**
   * Turns the tabs into the steps of a wizard. Only forms have wizards, so only they load the
   * class.
   */
  wizard?: (tabs: TabLayout) => Wizard;
}

declare global {
  interface VqLib {
    tabLayout: typeof TabLayout;
  }
}

const dropDown = 'li.dropdown';

/** Draws tabs above a content area, which the caller fills for each tab that opens. */
export class TabLayout implements Tabs {
  readonly itemList: (TabItem & { tabStripIndex: number })[];
  readonly implementationString: string;
  readonly tabParent_elem: HTMLElement;
  readonly tabCont_data_itemId: string;
  readonly activeClassVal: string[];
  readonly isWizard: boolean;
  currActiveTab = '';
  currTabIndex = 0;
  /** False if the item that the user leaves has errors. */
  isTabFormValid = true;
  /** The elements of the tabs, in the order of the items. */
  entries: HTMLElement[] = [];
  /** The tab that was requested before the strip's template had loaded. */
  private earlyItemId?: string;
  private readonly wizard?: Wizard;
  private readonly lifetime = new Lifetime();

  constructor(private readonly config: TabLayoutConfiguration) {
    const { itemList, additionalTab, implementationSubstring, activeClass, wizard } = config;
    const designer = {
      ITEM_ID: designerWorkspace(),
      ITEM_LABEL: frameworkText('LBL_ZUV'),
    };
    this.itemList = [...itemList, ...(additionalTab ? [designer] : [])].map(
      (item, tabStripIndex) => ({ ...item, tabStripIndex }),
    );
    this.implementationString = implementationSubstring;
    this.tabParent_elem = config.parent_elem as HTMLElement;
    this.tabCont_data_itemId = `${implementationSubstring}_TabContent`;
    this.activeClassVal = ['active', ...(activeClass ? [activeClass] : [])];
    this.isWizard = Boolean(wizard);
    this.wizard = wizard?.(this);
    $(this.tabParent_elem).on('destroyed', () => this.lifetime.end());
    this.draw();
  }

  get panel(): ParentScope {
    return this.config.parentScope;
  }

  private draw(): void {
    const { verticalTab = false, tabStrip_req = true, presentation } = this.config;
    const data = {
      isWizard: this.isWizard,
      wizardConfig: this.wizard?.templateData,
      isFramed: Boolean(presentation),
      showDesignerComps: this.panel.formManager?.designerMode,
      tabStripReq: tabStrip_req,
      tabStripClass: verticalTab ? 'nav nav-stacked plain-links col-md-2' : 'nav nav-tabs',
      tabStrip: this.itemList.map(({ ITEM_ID, ITEM_LABEL, IS_ENABLED = true, tabStripIndex }) => ({
        tabStripId: `${this.implementationString}_${ITEM_ID}_TabStrip`,
        tabStripIndex,
        tabStripCls: `${this.implementationString}_tabItem ${ITEM_ID}_tabItem`,
        tabStripAnchorClass: `${this.implementationString}_tabAnchorClass`,
        tabStripLbl: ITEM_LABEL,
        IS_ENABLED,
      })),
      tabContainerConf: {
        contDivId: this.tabCont_data_itemId,
        contDivClass: verticalTab ? 'tab-content col-md-10 vq-tab__panel' : 'tab-content',
      },
    };
    const insert = this.lifetime.whileAlive((markup: string) => this.applyTabTemplate(markup));
    const file = 'TabLayoutTemplate.vqtpl';
    // A form announces when it is drawn, and the fields of its first tab must be there by then.
    const atHand =
      this.panel.xtype === 'wux-tabpanel' &&
      vq.templateManager
        .createTemplate(file, data, vq.util.getFWTemplatePath())
        .getCompiledTemplate();
    if (atHand) insert(atHand(data));
    else drawTemplate(file, data, insert);
  }

  applyTabTemplate(markup: string): void {
    $(this.tabParent_elem).empty().append(markup);
    this.entries = [
      ...this.tabParent_elem.querySelectorAll<HTMLElement>('[data-item="tab-strip"]'),
    ];
    this.initTabHandler();
    this.openFirst();
    const strip = this.tabParent_elem.querySelector('.nav');
    if (!strip) return;
    if (this.config.verticalTab) {
      const loading = import('./verticalStrip');
      void whenLoaded('The handles of a tab strip', loading, ({ bindHandles }) =>
        bindHandles(strip),
      );
    } else gatherTabs(strip, isRightToLeft() ? 'left' : 'right');
    explainCutLabels();
  }

  private initTabHandler(): void {
    for (const [position, entry] of this.entries.entries()) {
      const link = entry.querySelector('a');
      link?.addEventListener(
        'click',
        onFirstTap((event) => {
          event.preventDefault();
          // A click by code has no count. Code may want the open form to be drawn again.
          if (event.detail === 0 || !this.isOpenForm(position)) this.tap(position, link);
        }),
      );
    }
    this.wizard?.bindButtons();
  }

  private openFirst(): void {
    const { defaultItemId, defaultActiveTab = 0 } = this.config;
    const wanted = this.positionOf(this.earlyItemId ?? defaultItemId ?? defaultActiveTab);
    const position = wanted < 0 ? Number(defaultActiveTab) : wanted;
    const first = this.itemList[position] ? position : 0;
    if (!this.itemList[first]) return;
    this.wizard?.reach(first);
    this.activate(first);
    this.wizard?.updateProgressBar();
  }

  private positionOf(itemId: string | number): number {
    return this.itemList.findIndex(({ ITEM_ID }) => ITEM_ID === itemId);
  }

  /** Opens a tab in the same way as a tap. */
  openItem(itemId: string): void {
    if (this.entries.length === 0) this.earlyItemId = itemId;
    else this.entries[this.positionOf(itemId)]?.querySelector('a')?.click();
  }

  /** Enabling a step does not override the wizard's own rules for taps. */
  enableItem(itemId: string, isEnabled: boolean): void {
    const link = $(this.entries[this.positionOf(itemId)] ?? []).children();
    link.toggleClass('disabled', !isEnabled).attr('data-toggle', isEnabled ? 'true' : null);
    if (isEnabled) this.wizard?.reach(this.currTabIndex);
  }

  private tap(position: number, link: HTMLElement): void {
    const { ITEM_ID } = this.itemList[position] ?? {};
    if (ITEM_ID === undefined || this.isBlocked(link, ITEM_ID)) link.blur();
    else leave(() => this.change(position, link, ITEM_ID), this.tabParent_elem);
  }

  private change(position: number, link: HTMLElement, newTabId: string): void {
    const isRefused =
      !this.isAllowed({ newTabId, oldTabId: this.currActiveTab }) ||
      !this.leaveCurrent(position < this.currTabIndex);
    if (isRefused) {
      this.refuse(link);
      return;
    }
    this.wizard?.reach(position);
    this.wizard?.updateProgressBar();
    this.activate(position);
  }

  refuse(control: HTMLElement): void {
    control.blur();
    this.config.showFault?.();
  }

  /** The second of two hasty taps would validate a form that the user has not seen yet. */
  private isOpenForm(position: number): boolean {
    return this.panel.xtype === 'wux-tabpanel' && position === this.currTabIndex;
  }

  isBlocked(control: Element, itemId: string): boolean {
    const isDisabled = this.panel.disabledTabs?.includes(itemId);
    return control.classList.contains('disabled') || Boolean(isDisabled);
  }

  /** Asks a form's panel, which may refuse. A container widget is only notified. */
  isAllowed(change: { newTabId: string; oldTabId: string; [field: string]: unknown }): boolean {
    const { xtype, executeHandlers, layoutType, configData } = this.panel;
    if (xtype === 'wux-tabpanel') {
      return executeHandlers?.call(this.panel, { isWizard: this.isWizard, ...change }) !== false;
    }
    if (layoutType === 'TAB') {
      const handler = VWEH.getHandler(configData?.WIDGET_ID ?? '', VWEC.BEFORE_TAB_CHANGE);
      handler?.(change.newTabId, change.oldTabId);
    }
    return true;
  }

  /** Returns whether the user may leave the current item. Going back is always allowed. */
  leaveCurrent(isBack: boolean): boolean {
    const { deactivationHandler } = this.config;
    const current = this.entries[this.currTabIndex];
    if (deactivationHandler) deactivationHandler.call(this, this.currActiveTab);
    else if (current) this.deactivateTab(current);
    const needsValidForm = !this.isWizard || vq.env.options.form.validateWizardStepChange;
    return this.isTabFormValid || isBack || !needsValidForm;
  }

  deactivateTab(entry: Element | ArrayLike<Element>): void {
    $(entry as Element).removeClass(this.activeClassVal);
  }

  activate(position: number, done?: (panel: TabPanel) => void): void {
    const { ITEM_ID = '' } = this.itemList[position] ?? {};
    this.currActiveTab = ITEM_ID;
    this.currTabIndex = position;
    const marks = this.activeClassVal;
    $(this.entries).removeClass(marks);
    const entry = $(this.entries[position] ?? []).addClass([...marks, 'visited']);
    for (const [index, one] of this.entries.entries()) {
      const tab = one.querySelector('[role="tab"]');
      if (tab) tab.ariaSelected = String(index === position);
    }
    entry.siblings(dropDown).removeClass(marks);
    entry.parents(dropDown).addClass(marks);
    const { activationHandler, parentScope } = this.config;
    const given = [ITEM_ID, this.tabCont_data_itemId, parentScope, position] as const;
    if (done) activationHandler.call(this, ...given, done);
    else activationHandler.call(this, ...given);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' }, TabLayout);
vq.lib.tabLayout = TabLayout;
