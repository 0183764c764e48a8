import { plainText } from '#core/dialogs/plainText';
import { focusQuietly } from '#core/events/quietFocus';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { buttonsAt, progressAt, reachableSteps, type WizardWay } from '#kit/layouts/wizardSteps';
import type { TabLayout } from './tabLayout';
import './wizard.css';

export type WizardSettings = { [Setting in keyof WizardWay]?: unknown };

/** The form item whose children are the tabs. */
export interface TabPanel {
  xtype?: string;
  itemId: string;
  /** The ids of the forms in these tabs, which may differ from those of the items. */
  disabledTabs?: string[];
  childItems?: { formId: string }[];
  formManager?: { designerMode?: boolean };
  formData?: { formId?: string };
  /** Makes the ids of the buttons unique among the wizards on the page. */
  pageIds?: { of(id: string): string };
  /** The index of the current step. */
  currentIndexId?: number;
  /** The button that was pressed last. */
  buttonAction?: string;
  /** Runs the form's handler for the change. False refuses the change. */
  executeHandlers?(change: object): boolean;
}

/** Turns tabs into steps, with buttons, a progress bar, and rules for taps on the steps. */
export class Wizard {
  private readonly way: WizardWay;

  constructor(
    settings: WizardSettings,
    private readonly tabs: TabLayout,
  ) {
    this.way = {
      isClickEnabled: stringToBoolean(settings.isClickEnabled),
      backNav: stringToBoolean(settings.backNav),
      forwardNav: stringToBoolean(settings.forwardNav),
      enableSubmitAt: settings.enableSubmitAt as string | undefined,
    };
  }

  private get panel(): TabPanel {
    return this.tabs.panel as TabPanel;
  }

  get templateData() {
    const { itemId, formData, pageIds } = this.panel;
    const [nextId, previousId] = ['next-step', 'previous-step'].map((id) => pageIds?.of(id) ?? id);
    const { isClickEnabled } = this.way;
    return {
      isClickEnabled,
      itemId,
      formId: formData?.formId,
      nextId,
      previousId,
      next: frameworkText('LBL_NEXT', 'Next'),
      previous: frameworkText('LBL_PREVIOUS', 'Previous'),
      submit: frameworkText('LBL_SUBMIT', 'Submit'),
    };
  }

  private find(selector: string): HTMLElement | null {
    return this.tabs.tabParent_elem.querySelector(selector);
  }

  private button(name: 'nxt' | 'pre' | 'submit'): HTMLElement | null {
    return this.find(`[data-item-id="${CSS.escape(`${name}-button-${this.panel.itemId}`)}"]`);
  }

  bindButtons(): void {
    const bind = (name: 'nxt' | 'pre' | 'submit', run: (button: HTMLElement) => void) => {
      const button = this.button(name);
      button?.addEventListener(
        'click',
        onFirstTap(() => run(button)),
      );
    };
    bind('nxt', (button) => this.stepToStage(button, false));
    bind('pre', (button) => this.stepToStage(button, true));
    bind('submit', () => this.panel.executeHandlers?.({ submitHandler: true }));
  }

  /** Moves one step forward or back. */
  private stepToStage(button: HTMLElement, isBack: boolean): void {
    const { tabs, panel } = this;
    panel.buttonAction = isBack ? 'previous-step' : 'next-step';
    const currIndex = tabs.currTabIndex;
    const targetIndex = currIndex + (isBack ? -1 : 1);
    const target = tabs.itemList[targetIndex];
    if (!target) return;
    const change = {
      newTabId: target.ITEM_ID,
      oldTabId: tabs.currActiveTab,
      targetIndex,
      currIndex,
    };
    const isRefused =
      tabs.isBlocked(button, target.ITEM_ID) ||
      this.isDisabled(targetIndex) ||
      !tabs.isAllowed(change) ||
      !tabs.leaveCurrent(isBack);
    if (isRefused) {
      tabs.refuse(button);
      return;
    }
    this.reach(targetIndex);
    tabs.activate(targetIndex, () => this.updateProgressBar());
    // The buttons are at the end of a step, but the user reads the next step from its start.
    this.find('.progress')?.scrollIntoView({ block: 'nearest' });
    // The button stays, and a screen reader would say nothing of the new step.
    const step = tabs.entries[targetIndex]?.querySelector('a');
    if (step) focusQuietly(step);
  }

  /**
   * The strip may be wider than the screen. When the first step opens, the strip is not on the page
   * yet.
   */
  private centerStep(step: number): void {
    requestAnimationFrame(() => {
      const entry = this.tabs.entries[step];
      const strip = entry?.parentElement;
      if (entry && strip) strip.scrollLeft += middleOf(entry) - middleOf(strip);
    });
  }

  /** Updates the buttons and the steps for the new current step. */
  reach(step: number): void {
    this.panel.currentIndexId = step;
    this.centerStep(step);
    const { next, previous, submit } = buttonsAt(
      step,
      this.tabs.itemList.length,
      this.way.enableSubmitAt,
    );
    show(this.button('nxt'), next);
    show(this.button('pre'), previous);
    show(this.button('submit'), submit);
    const { before, after } = reachableSteps(this.way);
    for (const [position, entry] of this.tabs.entries.entries()) {
      entry.querySelector('a')?.setAttribute('aria-current', position === step ? 'step' : 'false');
      const isReachable = position < step ? before : after;
      if (position === step || isReachable === undefined) continue;
      const isShut = !isReachable || this.isDisabled(position);
      entry.querySelector('a')?.classList.toggle('disabled', isShut);
    }
  }

  private isDisabled(step: number): boolean {
    const { disabledTabs = [], childItems } = this.panel;
    const formId = childItems?.[step]?.formId ?? this.tabs.itemList[step]?.ITEM_ID ?? '';
    return disabledTabs.includes(formId);
  }

  updateProgressBar(): void {
    const { currentIndexId = 0, buttonAction } = this.panel;
    const bar = this.find('.progress-bar');
    const progress = progressAt(currentIndexId, this.tabs.itemList.length);
    if (bar) {
      bar.style.width = `${progress}%`;
      bar.ariaLabel = plainText(this.tabs.itemList[currentIndexId]?.ITEM_LABEL ?? '');
      bar.ariaValueNow = String(Math.round(progress));
    }
    if (buttonAction !== 'next-step') return;
    for (const step of this.tabs.entries.slice(0, currentIndexId)) {
      if (!step.classList.contains('hide')) step.classList.add('steps-completed');
    }
  }
}

function middleOf(element: Element): number {
  const { left, width } = element.getBoundingClientRect();
  return left + width / 2;
}

function show(button: HTMLElement | null, isShown?: boolean): void {
  if (isShown !== undefined) button?.classList.toggle('hide', !isShown);
}
