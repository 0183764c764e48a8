import { type ValidationRecord, validateWithHandlers } from '../checks/formValidity';
import { drawnInForm, isOpenTab, isTabPanel, type WalkedForm } from '../checks/formWalk';
import { validateTabItems } from '../checks/validateItems';
import type { ItemConfig } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import type { FormManager } from '../manager/formManager';
import type { Row } from '../manager/liveForm';
import { hasRows } from '../rows/rowItems';
import { runTabHandler } from './tabChange';

export interface TabAddress extends ValidationRecord {
  formId: string;
  /** Without this, the first panel with such a tab is used. */
  tabPanelId?: string | null;
}

type TabbedForm = WalkedForm & Pick<FormManager, 'setActiveTab' | 'register'>;

export const tabOf = (panel: Pick<TabPanel, 'childItems'>, formId: string) =>
  panel.childItems.find((tab) => tab.formId === formId || tab.itemId === formId);

/** Returns the first panel with a tab of this form. */
export const panelWith = (form: WalkedForm, formId: string): TabPanel | undefined =>
  [...drawnInForm(form)]
    .flatMap(({ field }) => (isTabPanel(field) ? field : []))
    .find((panel) => tabOf(panel, formId));

function panelOf(form: WalkedForm, { formId, tabPanelId }: TabAddress, row: Row) {
  const panelId = tabPanelId || panelWith(form, formId)?.itemId;
  const panel = panelId ? form.findField(panelId, ...row) : null;
  return isTabPanel(panel) ? panel : undefined;
}

/**
 * In some bindings, only the open tab has fields that can be checked. A closed tab is then opened
 * first. If it stays closed, it counts as valid if it is disabled, and otherwise as invalid.
 */
function isOpenedTabValid(form: TabbedForm, panel: TabPanel, tab: ItemConfig, row: Row): boolean {
  const { formId } = tab;
  if (!isOpenTab(panel, tab)) form.setActiveTab(panel.itemId, formId, ...row);
  if (!isOpenTab(panel, tab)) return panel.disabledTabs.includes(formId);
  const items = hasRows(tab) ? [tab] : (tab.children ?? []);
  return validateTabItems(items, (itemId) => form.findField(itemId, ...row));
}

export function isTabFormValid(form: TabbedForm, address: TabAddress, ...row: Row): boolean {
  const panel = panelOf(form, address, row);
  const tab = panel && tabOf(panel, address.formId);
  if (!tab) return false;
  if (panel.validateTab) {
    return panel.disabledTabs.includes(tab.formId) || panel.validateTab(tab, address);
  }
  const check = () => isOpenedTabValid(form, panel, tab, row);
  if (!panel.runsTabHandlers) return check();
  const runHandler = (event: string) => runTabHandler(form, event, tab.formId, address);
  return validateWithHandlers(runHandler, address, check);
}

/** Checks all listed tabs, even after a failure. */
export const validateFormPanelTabs = (
  form: TabbedForm,
  formIds?: string[] | null,
  tabPanelId?: string | null,
  ...row: Row
): boolean =>
  (formIds ?? [])
    .map((formId) => isTabFormValid(form, { formId, tabPanelId }, ...row))
    .every(Boolean);

/** A panel may require a valid tab before the user leaves it, but not in the form designer. */
export const mayLeaveTab = (
  form: TabbedForm & Pick<FormManager, 'designerMode'>,
  panel: TabPanel,
  formId: string,
  ...row: Row
): boolean =>
  panel.validOnSwitchInd !== 'Y' ||
  form.designerMode ||
  isTabFormValid(form, { formId, tabPanelId: panel.itemId }, ...row);
