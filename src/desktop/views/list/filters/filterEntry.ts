import { frameworkText } from '#core/texts/frameworkText';
import { CheckItem } from '../../../toolkit/menu/checkItem';
import type { GridColumnFilter } from './filterTypes';

/**
 * Makes the menu entry that opens the filter of a column. It is ticked while the filter is on. If the user unticks
 * it, the filter keeps its values. Without values it can't be ticked.
 */
export function filterEntry(
  filter: GridColumnFilter,
  text = frameworkText('LBL_FILTER_BY', 'Filter by'),
): CheckItem {
  const { active, disabled, menu } = filter;
  const item = new CheckItem({ itemId: 'filters', text, checked: active, disabled, menu });
  item.on('beforecheckchange', (_item, isTicked: boolean) => {
    return !isTicked || filter.getRows().length > 0;
  });
  item.on('checkchange', (_item, isTicked: boolean) => filter.setActive(isTicked));
  item.listen(filter, 'update', () => item.setChecked(filter.active, true));
  return item;
}
