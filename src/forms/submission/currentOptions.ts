import type { WalkedForm } from '../checks/formWalk';
import type { MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import { hasRows, isRepeatedForm } from '../rows/rowItems';

/** Holds the options that one field offers now. */
export interface CurrentOptions {
  multiform: boolean;
  itemId: string;
  /** An item of a repeated sub-form has that form's id here. */
  parentId?: string;
  /** Names the row. Without it the options are those of row 0, and stand for all rows. */
  index?: number;
  key: (string | number)[];
  value: string[];
}

type Place = Pick<CurrentOptions, 'parentId' | 'index'>;

function optionsOf(form: WalkedForm, itemId: string, place: Place): CurrentOptions[] {
  const { parentId, index = 0 } = place;
  const field = parentId ? form.findField(itemId, index, parentId) : form.findField(itemId);
  if (!field?.addData) return [];
  const key = field.addData.map(({ rawKey }) => rawKey);
  const value = field.addData.map(({ rawValue }) => rawValue);
  return [{ multiform: Boolean(parentId), itemId, ...place, key, value }];
}

function collect(
  form: WalkedForm,
  isWalked: (item: ItemConfig) => boolean,
  rowsOf: (parentId: string) => Place[],
): CurrentOptions[] {
  const within = (items: ItemConfig[] = [], place: Place = {}): CurrentOptions[] =>
    items.flatMap((item) => {
      if (!isWalked(item)) return optionsOf(form, item.itemId ?? '', place);
      const places = hasRows(item) ? rowsOf(item.formId) : [place];
      return places.flatMap((inner) => within(item.children, inner));
    });
  return within(form.formData?.children);
}

/** Lists the form's own items and those of its repeated sub-forms, but no other container's. */
export const getCurrentFormAdditionalData = (form: WalkedForm): CurrentOptions[] =>
  collect(form, isRepeatedForm, (parentId) => [{ parentId }]);

/** Lists the items in containers of any kind too, and each row by itself, since their options differ. */
export function allCurrentOptions(form: WalkedForm): CurrentOptions[] {
  const rowsOf = (parentId: string) => {
    const rows = form.findField(parentId) as Partial<MultiForm> | null;
    return Array.from({ length: rows?.items?.length ?? 0 }, (_, index) => ({ parentId, index }));
  };
  return collect(form, ({ children }) => Boolean(children?.length), rowsOf);
}
