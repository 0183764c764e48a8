import { encode } from '#core/values/encoding';
import type { ListState } from '#workspace/contract/listView';

/** Says how the user has arranged a chart. */
export interface ChartState {
  _sortInfo?: unknown;
  _colProperties?: unknown;
  _colFilters?: unknown;
  isCustomizerData?: string;
}

/**
 * Returns the arrangement that a saved view keeps. The user may have moved columns, so their ids come in the
 * order on the screen; a column that is not there keeps its position.
 */
export function viewState(
  columnIds: (string | undefined)[],
  { sortInfo, headerArrayContent, saveAsColFilters }: ListState = {},
  chart?: ChartState,
): string {
  const columns = headerArrayContent?.map((column) => {
    const place = columnIds.indexOf(column._dataindex);
    return place < 0 ? column : { ...column, _position: place };
  });
  return encode({
    _sortInfo: chart ? chart._sortInfo : sortInfo,
    _colProperties: columns ?? chart?._colProperties,
    _colFilters: saveAsColFilters ?? chart?._colFilters,
    isCustomizerData: chart?.isCustomizerData || undefined,
  });
}
