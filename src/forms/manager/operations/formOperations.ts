import type { Layable } from '../../contract/field';
import type { TabPanel } from '../../contract/panels';
import { formPanelType } from '../../definitions/typeMap';
import { takeTab } from '../../tabs/tabList';
import { panelWith, tabOf } from '../../tabs/tabValidity';
import { atOnce, queued, queuedPerId } from '../callQueue';
import { fieldAt, findRows } from '../findField';
import type { LiveForm, Row } from '../liveForm';
import { layOut, setShown } from './fieldStates';

/**
 * Rows that have been reset are drawn again, so the form's conditions have to be evaluated for
 * them.
 */
function applyToAllRows(form: LiveForm): void {
  for (const { formId = '', items } of form.wrapper.findSubForms()) {
    for (let index = 0; index < items.length; index++) form.applyRowConditions(index, formId);
  }
}

const removeDrawnForm = queued((form, formId: string) => {
  const tabs = panelWith(form, formId);
  const tab = tabs && tabOf(tabs, formId);
  if (tab && tabs.childItems.length > 1) {
    takeTab(tabs, tab);
    return;
  }
  // Without its only tab, nothing would be left of the panel but an empty frame.
  if (tabs) setShown(form, tabs.itemId, tabs, false);
  const panel = fieldAt(form, formId);
  if (panel?.xtype === formPanelType || panel?.formData?.xtype === formPanelType) {
    form.screenView.removeForm(formId);
    form.wrapper.removeForm?.(panel);
  }
});

/** These operate on rows, tabs and the form as a whole, mostly through the binding's wrapper. */
export const formOperations = {
  getNumberOfSubForms: atOnce(
    (form, multiFormId: string) => findRows(form, multiFormId)?.items?.length,
  ),
  addNext: queued((form, multiFormId: string) => {
    const rows = findRows(form, multiFormId);
    rows?.addNext?.();
    if (rows?.items?.length) form.applyRowConditions(rows.items.length - 1, multiFormId);
  }),
  removeAt: queued((form, index: number, multiFormId: string) => {
    findRows(form, multiFormId)?.removeAt?.(index);
  }),
  resetSubForms: atOnce((form) => {
    for (const rows of form.wrapper.findSubForms()) rows.reset();
    applyToAllRows(form);
  }),
  /** A form that was added but has not come yet is not drawn any more. */
  removeForm: atOnce((form, formId: string) => {
    if (!form.dropAwaitedForm(formId)) removeDrawnForm.call(form, formId);
  }),

  setActiveTab: queued(({ wrapper }, tabPanelId: string | null, formId: string, ...row: Row) => {
    wrapper.setActiveTab?.(tabPanelId, formId, ...row);
  }),
  setEnabledTabs: queued(
    ({ wrapper }, tabPanelId: string, formIds: string[], isEnabled: boolean, ...row: Row) => {
      wrapper.setEnabledTabs?.(tabPanelId, formIds, isEnabled, ...row);
    },
  ),
  addTab: queued(({ wrapper }, tabPanelId: string, tab: { formId: string }, ...row: Row) => {
    wrapper.addTab?.(tabPanelId, tab, ...row);
  }),
  removeTab: queued(({ wrapper }, tabPanelId: string, formId: string, ...row: Row) => {
    wrapper.removeTab?.(tabPanelId, formId, ...row);
  }),
  setAreaExpanded: queuedPerId(({ wrapper }, itemId, isExpanded: boolean, ...row: Row) => {
    wrapper.setAreaExpanded?.([itemId], isExpanded, ...row);
  }),

  /** Called by the tabs that are the content of the whole form. Business code reads the result. */
  setContextContainer: atOnce((form, panel: TabPanel) => {
    form.contextContainer = panel;
  }),

  createSliderThumbs: atOnce((form, itemId: string, count: number) => {
    const slider = fieldAt(form, itemId);
    return slider && form.wrapper.createSliderThumbs?.(slider, count);
  }),
  getFocussedField: atOnce(({ wrapper }) => {
    if (wrapper.getFormPanel) return wrapper.getFormPanel()?.lastFocussedField ?? '';
    return wrapper.getLastFocussedField?.() ?? '';
  }),
  reset: queued((form) => {
    form.wrapper.reset();
    applyToAllRows(form);
  }),
  doFormLayout: atOnce((form, component?: Layable) => layOut(form, component)),
  redoLayout: queued((form) => layOut(form)),
};
