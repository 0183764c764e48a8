import type { WalkedForm } from '../checks/formWalk';
import type { MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import { hasRows, isRepeatedForm } from '../rows/rowItems';

/** The options that a field offers now. */
export interface CurrentOptions {
  multiform: boolean;
  itemId: string;
  /** The id of the repeated sub-form, if the item belongs to one. */
  parentId?: string;
  /** The index of the row. Without it, the options are those of row 0, and apply to all rows. */
  index?: number;
  key: (string | number)[];
  value: string[];
}

type RowAddress = Pick<CurrentOptions, 'parentId' | 'index'>;

function optionsOf(form: WalkedForm, itemId: string, row: RowAddress): CurrentOptions[] {
  const { parentId, index = 0 } = row;
  const field = parentId ? form.findField(itemId, index, parentId) : form.findField(itemId);
  if (!field?.addData) return [];
  const key = field.addData.map(({ rawKey }) => rawKey);
  const value = field.addData.map(({ rawValue }) => rawValue);
  return [{ multiform: Boolean(parentId), itemId, ...row, key, value }];
}

function collect(
  form: WalkedForm,
  isWalked: (item: ItemConfig) => boolean,
  rowsOf: (parentId: string) => RowAddress[],
): CurrentOptions[] {
  const within = (items: ItemConfig[] = [], row: RowAddress = {}): CurrentOptions[] =>
    items.flatMap((item) => {
      if (!isWalked(item)) return optionsOf(form, item.itemId ?? '', row);
      const rows = hasRows(item) ? rowsOf(item.formId) : [row];
      return rows.flatMap((inner) => within(item.children, inner));
    });
  return within(form.formData?.children);
}

/**
 * Returns the options of the form's own items and of those in its repeated sub-forms, but not in
 * other containers.
 */
export const getCurrentFormAdditionalData = (form: WalkedForm): CurrentOptions[] =>
  collect(form, isRepeatedForm, (parentId) => [{ parentId }]);

/**
 * Also returns the options of items in all kinds of containers. Each row has its own entries,
 * because its options may differ.
 */
export function allCurrentOptions(form: WalkedForm): CurrentOptions[] {
  const rowsOf = (parentId: string) => {
    const rows = form.findField(parentId) as Partial<MultiForm> | null;
    return Array.from({ length: rows?.items?.length ?? 0 }, (_, index) => ({ parentId, index }));
  };
  return collect(form, ({ children }) => Boolean(children?.length), rowsOf);
}
