import { page, userEvent } from 'vitest/browser';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import {
  type Form,
  type FormParts,
  form,
  group,
  type Item,
  item,
  mandatory,
  subForm,
} from '#server/builders/forms';
import { openMarket } from '../../../market/market';
import { elementOf, newFormId, openForm } from '../stage';
import type { PanelsDriver } from './driver';

interface Setup extends FormConfig {
  /** Properties of the item with the tabs. */
  panel?: object;
  parts?: FormParts;
  /** Further forms, in addition to those of the tabs. */
  others?: Form[];
}

export const nameAndCity = [[mandatory('NAME', 'TEXT')], [item('CITY', 'TEXT')]];

/** Turns tabs into the steps of a wizard. */
export const asWizard = (way: object = {}): FormParts => ({
  jsonConf: JSON.stringify({ wizard: { TABS: way } }),
});

/**
 * Builds forms with these items, and an item that shows them as tabs. By default their titles are "Tab 1" and so on,
 * and the id of the item is "TABS".
 */
export function tabsOf(contents: Item[][], properties?: object, name = 'Tab') {
  const forms = contents.map((items, index) =>
    form(newFormId(), items, { formTitle: `${name} ${index + 1}` }),
  );
  const children = forms.map((tab) => subForm(tab));
  return {
    forms,
    ids: forms.map(({ id }) => id) as [string, string, string, string],
    panel: group(`${name.toUpperCase()}S`, 'TABPANEL', children, properties),
  };
}

/** Finds the tabs of a form by their titles. */
export function tabsIn(driver: PanelsDriver, manager: FormManager) {
  const tabs = () =>
    driver.tabs(manager).map((tab) => ({ ...tab, title: tab.head.textContent.trim() }));
  return {
    titles: () => tabs().map(({ title }) => title),
    /** Returns the titles of all open tabs, joined by ",". */
    active: () =>
      tabs()
        .flatMap(({ isOpen, title }) => (isOpen ? title : []))
        .join(),
    /** Returns the head of a tab, or with an index that in a row of a repeated sub-form. */
    head(wanted: string, index = 0): HTMLElement {
      const found = tabs().filter(({ title }) => title === wanted)[index];
      if (!found) throw new Error(`The form has no tab "${wanted}".`);
      return found.head;
    },
  };
}

/** Opens a form whose tabs contain these items. */
export async function openTabs(
  driver: PanelsDriver,
  contents: Item[][],
  { panel: properties, parts, others = [], ...config }: Setup = {},
) {
  const { forms, ids, panel } = tabsOf(contents, properties);
  const whole = form(newFormId(), [panel], parts);
  const market = await openMarket({ forms: [whole, ...forms, ...others] });
  const manager = await openForm({ formId: whole.id, ...config });
  const tabs = tabsIn(driver, manager);
  return {
    market,
    manager,
    ids,
    view: elementOf(manager),
    field: (itemId: string, index?: number) => driver.field(manager, itemId, index),
    ...tabs,
    tap: (title: string) => userEvent.click(tabs.head(title)),
    /** Presses a button of a wizard. */
    press: (name: string) => page.getByRole('button', { name, exact: true }).click(),
  };
}
