import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import type { FormField } from '#forms/contract/field';
import type { ItemContainerType } from '#forms/contract/formComponents';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { formPanelType } from '#forms/definitions/typeMap';
import { VFCR } from '#forms/formComponentRegistry';
import type { DrawnItem } from './itemIndex';
import type { PlacedContainer, PlacedField, PlacedForm, Placement } from './placedItem';
import { takeFromShelf } from './tabs/shelf';

/** These are registered under their type alone. */
export const nonFormField = [
  formPanelType,
  'wux-fieldset',
  'wux-compositefield',
  'wux-tabpanel',
  'designer-lazzyformpanel',
  'vq-multiform',
];

function construct(item: ItemConfig, place: Placement, form?: ItemConfig): FormField | undefined {
  const { xtype = '', bundleKey, mode } = item;
  if (xtype === formPanelType) {
    const Panel = VFCR.getFormCmp({ COMP_TYPE: xtype });
    const own = { formData: item, metadata: form, bundleKey, mode, isFormField: true as const };
    return Panel && new Panel<PlacedForm>({ ...place, ...own });
  }
  if (nonFormField.includes(xtype)) {
    const Container = VFCR.getFormCmp({ COMP_TYPE: xtype as ItemContainerType });
    const config: PlacedContainer = { ...item, ...place, formData: form, isFormField: true };
    return Container && new Container(config);
  }
  const Field = VFCR.getFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME: xtype });
  return Field && new Field<PlacedField>({ ...item, ...place, metadata: form });
}

/** Builds the component of an item in its cell. An item that fails leaves the rest of the form alone. */
export function buildItem(item: ItemConfig, place: Placement, form?: ItemConfig): void {
  if (takeFromShelf(item, place)) return;
  const classes = item.itemCls?.match(/\S+/g);
  if (classes) place.parentContainer.classList.add(...classes);
  runSafely(() => {
    const component = construct(item, place, form) as DrawnItem | undefined;
    if (!component) {
      LOGGER.error(`Unknown form type registered: ${item.xtype}`);
      return;
    }
    const isForm = item.formInd === 'Y' || item.xtype === 'vq-multiform';
    const formId = isForm ? item.formId : undefined;
    place.itemIndex.add(component, place.parentContainer, item.itemId, formId);
  });
}
