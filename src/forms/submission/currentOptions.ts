import type { WalkedForm } from '../checks/formWalk';
import type { ItemConfig } from '../contract/itemConfig';
import { isRepeatedForm } from '../rows/rowItems';

/** Holds the options that one field offers now. */
export interface CurrentOptions {
  multiform: boolean;
  itemId: string;
  /** An item of a repeated sub-form has that form's id here. */
  parentId?: string;
  key: (string | number)[];
  value: string[];
}

function optionsOf(form: WalkedForm, items: ItemConfig[], parentId?: string): CurrentOptions[] {
  return items.flatMap((item) => {
    const { itemId = '', formId, children = [] } = item;
    if (isRepeatedForm(item)) return optionsOf(form, children, formId);
    const field = parentId ? form.findField(itemId, 0, parentId) : form.findField(itemId);
    if (!field?.addData) return [];
    return {
      multiform: parentId !== undefined,
      itemId,
      ...(parentId && { parentId }),
      key: field.addData.map(({ rawKey }) => rawKey),
      value: field.addData.map(({ rawValue }) => rawValue),
    };
  });
}

/** Lists the form's own items and those in row 0 of its repeated sub-forms, but no other container's. */
export const getCurrentFormAdditionalData = (form: WalkedForm): CurrentOptions[] =>
  optionsOf(form, form.formData?.children ?? []);
