/*
 * Opens the forms of one sample user in edit and in view mode, and compares the items in the page
 * with those that the definition promises. The page first loads the listener modules, then builds
 * a form manager for each form and mode, and destroys it before the next one. The expectations
 * about items and errors are soft, so one run reports the failures of many forms.
 */
import { expect, it } from 'vitest';
import type { FormManager } from '#forms/manager/formManager';
import { type Form, itemsOf } from '#server/builders/forms';
import { openTouchForms } from './formStage';

/** The modules with the listeners of the sample's forms. */
const modules = [
  'WSPACE_FORMS_WS',
  'WSPACE_PREF_FORMS',
  'WSPACE_ORDERS_WS',
  'WSPACE_ORDER_SUMMARY',
  'WSPACE_ZAV_ORDER_SUMMARY',
  'WSPACE_UPDATE_USER_PROFILE_WS',
  'WSPACE_INCIDENT_WS',
  'WSPACE_INCIDENT_PRODUCT_WS',
  'WSPACE_SELLER_ADMIN_WS',
  'WSPACE_NEW_SELLER_DASHBOARD',
  'WSPACE_LOG_DIARY_WS',
  'WSPACE_ZAV_SERVICE_INVOICE_DETAILS_WS',
  'ZAV_SEARCH_BAR',
  'INF_REPORT',
];

/** The values that the screen before the form has loaded. */
const givenValues: Record<string, object> = {
  SENDSCN_FORM: { RAISED_AGINST_ROLE: 'SELLER', responseData: { DEVIATION_COUNT: {} } },
};

/**
 * A sub-form is a separate form. The other types have no class, and in view mode an independent lookup shows nothing.
 */
const undrawn = ['FORM', 'WIDGET_CAROUSEL', 'DESIGNER_PANEL'];

/**
 * Gives the ids of the items that must be found in the page. Items of a skipped type go together
 * with their children, and of the rest those with `visibleInd` equal to `Y` remain.
 */
function drawnItems({ definition }: Form, mode: string): string[] {
  const skipped = mode === 'view' ? [...undrawn, 'INDPNDNT_LKUP'] : undrawn;
  const withoutSkipped = ({
    children = [],
  }: Pick<Form['definition'], 'children'>): Form['definition']['children'] =>
    children
      .filter(({ itemType }) => !skipped.includes(itemType))
      .map((item) => ({ ...item, children: withoutSkipped({ children: item.children ?? [] }) }));
  // The types are filtered before `itemsOf` lists the items: in a flat list, the children of a
  // skipped sub-form could no longer be told from the form's own.
  return itemsOf({ children: withoutSkipped(definition) })
    .filter(({ visibleInd }) => visibleInd === 'Y')
    .map(({ itemId }) => itemId);
}

it('each form of the sample opens with its listener, and shows all its items', async () => {
  const { page, server, widget, errors } = await openTouchForms();
  await widget('PRODUCT_FORM_APP').input('Title').waitFor();
  // The promise resolves in the callback of the download manager, so no form is built before its
  // listener has been requested and delivered.
  await page.evaluate(
    (ids) => new Promise<void>((resolve) => WUXDOWNLOADMGR.requestScripts(ids, resolve)),
    modules,
  );
  await page.evaluate(`vq.zav.dataStore.SELECTED_ORDER = { number: 'CN-2026-0001' }`);

  const forms = [...(server.marketplace.accounts.get('touch1')?.forms.values() ?? [])];
  // Without this check an unknown user or an empty account would skip the loop, and the test would
  // pass without opening a form.
  expect(forms.length).toBeGreaterThan(0);
  for (const form of forms) {
    for (const mode of ['edit', 'view'] as const) {
      const opened = await page.evaluateHandle(
        (config) => {
          const Manager = vq.form?.FormManager as typeof FormManager;
          const manager = new Manager(config);
          document.body.append(manager.getFormView() as HTMLElement);
          return manager;
        },
        { formId: form.id, mode, modelData: givenValues[form.id] as never },
      );
      // Names the form and the mode in each failure, since the same expectations run for many
      // pairs.
      const name = `${form.id} in mode ${mode}`;
      await expect
        .poll(() => opened.evaluate((one) => one.isInitialized), { message: name })
        .toBe(true);
      const missing = await opened.evaluate(
        (manager, ids) =>
          ids.filter(
            (id) => !(manager.getFormView() as HTMLElement).querySelector(`[data-item-id="${id}"]`),
          ),
        drawnItems(form, mode),
      );
      expect.soft(missing, name).toEqual([]);
      // `splice(0)` returns the errors so far and empties the shared array, so an error counts
      // against the form that caused it and not against the later ones.
      expect.soft(errors.splice(0), name).toEqual([]);
      // Removes the form before the next one, whose items may have the same ids.
      await opened.evaluate((manager) => manager.wrapper.destroy());
    }
  }
});
