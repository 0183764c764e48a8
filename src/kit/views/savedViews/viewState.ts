import { encode } from '#core/values/encoding';
import type { ListState } from '#workspace/contract/listView';

/** How the user has arranged a chart. */
export interface ChartState {
  _sortInfo?: unknown;
  _colProperties?: unknown;
  _colFilters?: unknown;
  isCustomizerData?: string;
}

/**
 * Returns the arrangement that a saved view stores. The ids come in the order of the columns on the
 * screen, which the user may have changed. A column that is not on the screen keeps its position.
 */
export function viewState(
  columnIds: (string | undefined)[],
  { sortInfo, headerArrayContent, saveAsColFilters }: ListState = {},
  chart?: ChartState,
): string {
  const columns = headerArrayContent?.map((column) => {
    const index = columnIds.indexOf(column._dataindex);
    return index < 0 ? column : { ...column, _position: index };
  });
  return encode({
    _sortInfo: chart ? chart._sortInfo : sortInfo,
    _colProperties: columns ?? chart?._colProperties,
    _colFilters: saveAsColFilters ?? chart?._colFilters,
    isCustomizerData: chart?.isCustomizerData || undefined,
  });
}
