import { frameworkText } from '#core/texts/frameworkText';
import { CheckItem } from '../../../toolkit/menu/checkItem';
import type { GridColumnFilter } from './filterTypes';

/**
 * Makes the entry of a menu that opens the filter of a column. Its tick says whether the filter is in force. The
 * filter keeps its values when the user unticks it, and can't be ticked without any.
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
