/*
 * Turns the configuration of one form item into a component inside a given cell. A component kept
 * on the shelf is reused first; otherwise construct picks a registered class by the item's type
 * and creates it. The new component then goes into the item index of its placement, through which
 * the form finds it later.
 */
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

/** These types are registered without further criteria. */
export const nonFormField = [
  formPanelType,
  'wux-fieldset',
  'wux-compositefield',
  'wux-tabpanel',
  'designer-lazzyformpanel',
  'vq-multiform',
];

/**
 * The form panel is also listed in nonFormField, so it has to be tested first. It receives its
 * item whole as formData and the surrounding form as metadata. Other containers get the item's
 * members directly and the surrounding form as formData, while fields get that form as metadata.
 * The result is undefined if no class is registered.
 */
function construct(
  item: ItemConfig,
  placement: Placement,
  form?: ItemConfig,
): FormField | undefined {
  const { xtype = '', bundleKey, mode } = item;
  if (xtype === formPanelType) {
    const Panel = VFCR.getFormCmp({ COMP_TYPE: xtype });
    const own = { formData: item, metadata: form, bundleKey, mode, isFormField: true as const };
    return Panel && new Panel<PlacedForm>({ ...placement, ...own });
  }
  if (nonFormField.includes(xtype)) {
    const Container = VFCR.getFormCmp({ COMP_TYPE: xtype as ItemContainerType });
    // The placement is spread after the item, so its cell, form manager and index win over members
    // of the same name in the item.
    const config: PlacedContainer = { ...item, ...placement, formData: form, isFormField: true };
    return Container && new Container(config);
  }
  const Field = VFCR.getFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME: xtype });
  return Field && new Field<PlacedField>({ ...item, ...placement, metadata: form });
}

/**
 * Builds the component of an item in its cell. If that fails, the rest of the form is still drawn.
 */
export function buildItem(item: ItemConfig, placement: Placement, form?: ItemConfig): void {
  if (takeFromShelf(item, placement)) return;
  // Matching runs of non-space characters copes with extra spaces, since classList.add throws on
  // an empty name. A blank string gives null, and then no class is added.
  const classes = item.itemCls?.match(/\S+/g);
  if (classes) placement.parentContainer.classList.add(...classes);
  runSafely(() => {
    const component = construct(item, placement, form) as DrawnItem | undefined;
    if (!component) {
      LOGGER.error(`Unknown form type registered: ${item.xtype}`);
      return;
    }
    const isForm = item.formInd === 'Y' || item.xtype === 'vq-multiform';
    // Only forms are entered under their form id. Any other item that carries a formId would
    // otherwise be found when someone looks up the form.
    const formId = isForm ? item.formId : undefined;
    placement.itemIndex.add(component, placement.parentContainer, item.itemId, formId);
  });
}
