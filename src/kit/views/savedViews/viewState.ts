import { encode } from '#core/values/encoding';

interface ColumnState {
  /** The id of the column. */
  _dataindex: string;
  _position?: number;
  [field: string]: unknown;
}

/** What a list tells of its arrangement. */
export interface ListState {
  sortInfo?: unknown;
  headerArrayContent?: ColumnState[];
  /** The active filters, as they are saved. */
  saveAsColFilters?: unknown[];
}

/** What a chart tells of its own. */
export interface ChartState {
  _sortInfo?: unknown;
  _colProperties?: unknown;
  _colFilters?: unknown;
  isCustomizerData?: string;
}

/**
 * The arrangement that a saved view keeps. The user may have moved columns, so their ids come in the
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
