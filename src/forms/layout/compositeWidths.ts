import type { ItemDefinition } from '../contract/definition';

const dateFilterWidths = [3, 1, 15, 3, 8, 20, 4, 20, 10, 15];

export const isDateFilter = ({ displayNmKey }: ItemDefinition): boolean =>
  displayNmKey === 'GLOBAL_DATE_FILTER';

/** This many buttons side by side need more than one line. */
export const isButtonBar = ({ children = [] }: ItemDefinition): boolean =>
  children.length > 3 && children.every(({ itemType }) => itemType === 'BUTTON');

/**
 * Returns each child's width in percent of the row. It is the part of an equal share that its
 * anchor defines.
 */
export function compositeWidths(composite: ItemDefinition, children: ItemDefinition[]): number[] {
  const share = 100 / children.length;
  return children.map(({ anchor }, position) => {
    if (isDateFilter(composite)) return dateFilterWidths[position] ?? share;
    const percent = Number(String(anchor).replace('%', ''));
    return percent > 0 && percent !== 100 ? (percent * share) / 100 : share;
  });
}
