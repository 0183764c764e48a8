import { bundleText } from '#core/texts/bundleText';
import { type FilterRow, filterRows } from '#kit/lists/filters/filterRows';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { equivalentId } from '../../panel/currencyHeader';
import type { ListColumnSettings } from '../../settings/columnSettings';

/** Returns the columns on show by which the user can filter. */
export function formColumns(view: WidgetRecord, columns: ListColumnSettings[]): FilterRow[] {
  const shown = new Set(columns.filter(({ hidden }) => !hidden).map(({ id }) => id));
  // Here, the amounts in the user's own currency don't name that.
  const ownAmount = bundleText(view.VIEW_MD?.FLD_BUNDLE_KEY, 'LBL_EQULIN_AMT_CCY');
  return filterRows(new WidgetMetadata(view))
    .filter(({ column }) => shown.has(column))
    .map((row) => {
      const heading = row.column === equivalentId && ownAmount;
      return heading ? { ...row, heading } : row;
    });
}
