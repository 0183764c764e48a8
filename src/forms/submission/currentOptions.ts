import type { WalkedForm } from '../checks/formWalk';
import type { ItemConfig } from '../contract/itemConfig';
import { hasRows, isRepeatedForm } from '../rows/rowItems';

/** Holds the options that one field offers now. In a repeated sub-form they are those of row 0. */
export interface CurrentOptions {
  multiform: boolean;
  itemId: string;
  /** An item of a repeated sub-form has that form's id here. */
  parentId?: string;
  key: (string | number)[];
  value: string[];
}

function optionsOf(form: WalkedForm, itemId: string, parentId?: string): CurrentOptions[] {
  const field = parentId ? form.findField(itemId, 0, parentId) : form.findField(itemId);
  if (!field?.addData) return [];
  const key = field.addData.map(({ rawKey }) => rawKey);
  const value = field.addData.map(({ rawValue }) => rawValue);
  return [{ multiform: Boolean(parentId), itemId, ...(parentId && { parentId }), key, value }];
}

function collect(form: WalkedForm, isWalked: (item: ItemConfig) => boolean): CurrentOptions[] {
  const within = (items: ItemConfig[] = [], parentId?: string): CurrentOptions[] =>
    items.flatMap((item) =>
      isWalked(item)
        ? within(item.children, hasRows(item) ? item.formId : parentId)
        : optionsOf(form, item.itemId ?? '', parentId),
    );
  return within(form.formData?.children);
}

/** Lists the form's own items and those of its repeated sub-forms, but no other container's. */
export const getCurrentFormAdditionalData = (form: WalkedForm): CurrentOptions[] =>
  collect(form, isRepeatedForm);

/** Lists the items in containers of any kind too. */
export const allCurrentOptions = (form: WalkedForm): CurrentOptions[] =>
  collect(form, ({ children }) => Boolean(children?.length));
