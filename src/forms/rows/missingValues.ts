import { judgedText } from '../checks/judge';
import { actionsAtStart } from '../conditions/conditionSets';
import type { ItemConfig } from '../contract/itemConfig';
import type { ModelData } from '../model/modelData';
import { hasRows, isDataItem } from './rowItems';

const isMandatory = (item: ItemConfig) =>
  item.requiredInd === 'Y' &&
  item.mode === 'edit' &&
  isDataItem(item) &&
  item.itemType !== 'HIDDEN';

/** A stored 0 is an amount that somebody has entered. */
const isMissing = (value: unknown) => value !== 0 && judgedText(value) === '';

/**
 * Returns the ids of the mandatory items that are empty in this data, although no component shows
 * them. The form's conditions decide which of them the user could fill.
 */
export function missingValues(
  items: ItemConfig[],
  data: ModelData,
  jsonConf: string | undefined,
): string[] {
  const last = new Map<string, boolean>();
  for (const { id, action } of actionsAtStart(jsonConf, data)) {
    if (action === 'show' || action === 'hide') last.set(`${id} is shown`, action === 'show');
    if (action === 'enable' || action === 'disable') last.set(`${id} works`, action === 'enable');
  }
  const isInUse = ({ itemId, visibleInd }: ItemConfig) =>
    (last.get(`${itemId} is shown`) ?? visibleInd !== 'N') && last.get(`${itemId} works`) !== false;
  const missingIn = (inside: ItemConfig[]): string[] =>
    inside.filter(isInUse).flatMap((item) => {
      const { children, itemId = '' } = item;
      if (hasRows(item)) return [];
      if (children?.length) return missingIn(children);
      return isMandatory(item) && isMissing(data[itemId]) ? [itemId] : [];
    });
  return missingIn(items);
}
