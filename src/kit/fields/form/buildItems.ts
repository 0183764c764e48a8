import { runSafely } from '#core/log/runSafely';
import type { AdditionalData } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { formPanelType } from '#forms/definitions/typeMap';
import type { FormManager } from '#forms/manager/formManager';
import type { FieldConfig } from '../base/fieldConfig';
import { fieldClassOf, formPanelClass } from './fieldClasses';

/** The elements of a container that receive its items. */
export interface ItemHosts {
  formManager: FormManager;
  fields: HTMLElement;
  /** Receives the forms inside this one, which insert their rows themselves. By default it is `fields`. */
  subForms?: HTMLElement;
  additionalData?: AdditionalData;
}

/**
 * Builds the components of these items, in their order. A type that the binding does not draw is left out, and
 * an item that fails leaves the rest of the form alone.
 */
export function buildItems(items: ItemConfig[], hosts: ItemHosts): void {
  for (const item of items) runSafely(() => buildItem(item, hosts));
}

function buildItem(item: ItemConfig, hosts: ItemHosts): void {
  const { formManager, fields, subForms = fields, additionalData } = hosts;
  const { xtype = '' } = item;
  if (xtype === formPanelType) {
    const Panel = formPanelClass();
    if (Panel) new Panel({ formPanel: subForms, formData: item, formManager });
    return;
  }
  const Field = fieldClassOf(xtype);
  if (!Field) return;
  const config: FieldConfig = Object.assign(item, { additionalData, fm: formManager });
  const element = new Field(config).getComponentDOM();
  const classes = item.itemCls?.match(/\S+/g);
  if (classes) element.classList.add(...classes);
  fields.append(element);
}
