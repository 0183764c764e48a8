import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { HeaderEntry } from '#kit/lists/headers';
import { headerEntries } from '#kit/lists/headers';
import type { CellEntry } from '#kit/lists/tableRows';
import { tableRows } from '#kit/lists/tableRows';
import type { ListRenderer } from './listRenderer';
import { footOptions, noDataOption, sortOptions, toolOptions } from './tableOptions';

/** The content reads this of its list. */
export type TableSource = Pick<
  ListRenderer,
  | 'ptScope'
  | 'model'
  | 'columns'
  | 'headerArray'
  | 'rowTempUrl'
  | 'primaryKey'
  | 'context'
  | 'filter'
  | 'utility'
  | 'pages'
>;

/** Makes what the templates of a table read. Groups and property sheets have contents of their own. */
export class TableContent {
  /** Says whether the user can move the columns, so that their order has to be noted. */
  readonly isArrangeable: boolean = true;

  constructor(protected readonly list: TableSource) {}

  head(): HeaderEntry[] {
    const { ptScope, columns, model } = this.list;
    const { ordered, states } = columns;
    return headerEntries({
      view: ptScope.viewMd,
      columns: ordered,
      states,
      additionalData: model.additionalData,
    });
  }

  /** Every option of the last drawing is set anew, also those that nothing is left for. */
  options(): Fields {
    const { list } = this;
    const { records, settings, additionalData } = list.model;
    return {
      ...toolOptions(list),
      ...sortOptions(list),
      ...footOptions(list),
      headerCols: list.headerArray,
      rows: this.rows(this.pageRecords()),
      groupedRows: undefined,
      NODATA: records.length > 0 ? undefined : noDataOption(list),
      viewType: settings.viewType,
      primaryKey: list.primaryKey,
      additionalData,
    };
  }

  rows(records: StoreRecord[]): CellEntry[][] {
    const { primaryKey, context, rowTempUrl, model } = this.list;
    const uniqueColumn = String(model.additionalData.UNIQUE_COLUMN);
    return tableRows(records, {
      columns: this.shownColumns(),
      primaryKey,
      // If no column identifies the records, their numbers do.
      uniqueKeyOf: (record) => record[uniqueColumn] ?? record.REC_CURR,
      contextType: model.settings.hasContextColumn ? context.getMenuRenderType() : '',
      isRaw: rowTempUrl !== '',
    });
  }

  protected shownColumns(): HeaderEntry[] {
    return this.list.headerArray;
  }

  /** A list whose records have all come at once shows them page by page. */
  private pageRecords(): StoreRecord[] {
    const { records, paging: place } = this.list.model;
    const isPaged = this.list.ptScope.store?.params.clientPagination === true;
    return isPaged ? records.slice(place.start, place.start + place.limit) : records;
  }
}
