import { isEmpty } from '#core/values/kinds';
import type { ItemDefinition } from '../contract/definition';

const layoutTypes = ['EMPTY-CELL', 'EMPTY-ROW', 'LINE', 'LABEL', 'BUTTON'];

/** A multiplicity of 0 counts too, and means that the sub-form starts without rows. */
export const isRepeatedForm = ({ itemType, initialMultiplicity }: ItemDefinition): boolean =>
  itemType?.toUpperCase() === 'FORM' && !isEmpty(initialMultiplicity);

export const isRowTable = ({ itemType }: ItemDefinition): boolean => itemType === 'MULTI_FORM';

export const hasRows = (item: ItemDefinition): boolean => isRepeatedForm(item) || isRowTable(item);

/** False for an item that is only part of the layout. */
export const isDataItem = ({ itemType }: ItemDefinition): boolean =>
  !isEmpty(itemType) && !layoutTypes.includes(itemType);

/** Returns the items that hold a value, including those in containers of any depth. */
export const dataItemsOf = <Item extends ItemDefinition & { children?: Item[] }>(
  items: Item[],
): Item[] =>
  items.flatMap((item) => {
    const isContainer = item.children?.length || item.containerInd === 'Y';
    if (isContainer) return dataItemsOf<Item>(item.children ?? []);
    return isDataItem(item) ? [item] : [];
  });

/** Drawing a field of these types leaves the form's data as it is, unless the item has a value of its own. */
const quietTypes = [
  ...layoutTypes,
  ...['PANEL', 'TITLE', 'HIDDEN', 'DISPLAYFIELD', 'EMPTY-FIELD'],
  ...['TEXT', 'TEXTAREA', 'AMOUNT', 'DATE', 'COMBO', 'CHECKBOX'],
];

/** True if nothing is missing from the form as long as these items are not drawn. */
export const mayBeDrawnLater = (items: (ItemDefinition & { value?: unknown })[]): boolean =>
  items.every(
    ({ itemType = '', value, children }) =>
      quietTypes.includes(itemType) && isEmpty(value) && mayBeDrawnLater(children ?? []),
  );
