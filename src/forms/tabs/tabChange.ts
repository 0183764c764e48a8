import { runSafely } from '#core/log/runSafely';
import { isEmpty } from '#core/values/kinds';
import type { TabPanel } from '../contract/panels';
import { VFEC } from '../formEvents';
import type { FormManager } from '../manager/formManager';

/** A tab strip's description of the user's next step. */
export interface TabChange {
  isWizard?: boolean;
  /** True for the submit button of a wizard. */
  submitHandler?: boolean;
  newTabId?: string;
  oldTabId?: string;
  targetIndex?: number;
  currIndex?: number;
}

type Handlers = Pick<FormManager, 'register'>;

/** Unlike the handlers of fields, these get neither the event nor the item id. */
export function runTabHandler(form: Handlers, event: string, id: string, ...values: unknown[]) {
  const entry = form.register[`${event}|${id}`];
  return entry?.handler.apply(entry.mScope, [form, ...values] as never);
}

/** A handler that throws refuses nothing, or the user could not get to the other tabs. */
const isAllowed = (...call: Parameters<typeof runTabHandler>): boolean =>
  runSafely(() => runTabHandler(...call)) !== false;

function eventOf({ isWizard, submitHandler }: TabChange): string {
  if (isWizard === true) return VFEC.BEFORE_STEP_CHANGE;
  return submitHandler ? VFEC.WIZARD_SUBMIT : VFEC.BEFORE_TAB_CHANGE;
}

/** Runs the one handler for this change, and returns false if it refuses the change. */
export function isTabChangeAllowed(form: Handlers, panelId: string, change: TabChange): boolean {
  const { newTabId, oldTabId, targetIndex, currIndex } = change;
  return isAllowed(form, eventOf(change), panelId, newTabId, oldTabId, targetIndex, currIndex);
}

/**
 * Runs the conditions and the handler for a tab that has been drawn. If this returns false, a
 * wizard's progress bar does not change.
 */
export function announceTab(
  form: Handlers & Pick<FormManager, 'applyConditions'>,
  panelId: string,
): boolean {
  form.applyConditions();
  return isAllowed(form, VFEC.AFTER_STEP_CHANGE, panelId);
}

/** Each id is in the list only once, so one call enables a tab however often it was disabled. */
export function setTabEnabled(
  panel: Pick<TabPanel, 'disabledTabs'>,
  formId: string,
  flag: unknown,
): boolean {
  const isEnabled = flag !== false && !isEmpty(flag);
  const others = panel.disabledTabs.filter((id) => id !== formId);
  panel.disabledTabs = isEnabled ? others : [...others, formId];
  return isEnabled;
}
