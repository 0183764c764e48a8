import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { HeaderEntry } from '#kit/lists/headers';
import { headerEntries } from '#kit/lists/headers';
import type { CellEntry } from '#kit/lists/tableRows';
import { tableRows } from '#kit/lists/tableRows';
import type { ListRenderer } from './listRenderer';
import { footOptions, noDataOption, sortOptions, toolOptions } from './tableOptions';

/** The members of the list that the content reads. */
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

/** Prepares the data for the templates of a table. Groups and property lists have subclasses. */
export class TableContent {
  /** Whether the user can move the columns. If so, their order is read before each drawing. */
  readonly isArrangeable: boolean = true;

  /** Whether the user can turn to further records. */
  readonly hasPages: boolean = true;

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

  /**
   * Sets every option again, also those without a value, so that none is left from the last
   * drawing.
   */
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

  /** If the server has sent all records at once, the list shows them page by page. */
  private pageRecords(): StoreRecord[] {
    const { records, paging } = this.list.model;
    const isPaged = this.list.ptScope.store?.params.clientPagination === true;
    return isPaged ? records.slice(paging.start, paging.start + paging.limit) : records;
  }
}
