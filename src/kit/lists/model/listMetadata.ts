import { frameworkText } from '#core/texts/frameworkText';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { listColumns } from '../columns';
import { type PageSizes, pageSizes } from '../paging';
import { type PagingColumn, pagingColumns } from '../pagingColumns';

/** Prepares the metadata of a paging list for its templates and for business code. */
export class ListMetadataMassage implements PageSizes {
  readonly viewMD: ViewMetadata;
  readonly perPage: number;
  /** The number of records on the first page. */
  readonly initialRecords: number;
  readonly columns: PagingColumn[];
  private readonly columnMD: Column[];

  constructor(readonly metadata: WidgetMetadata) {
    this.viewMD = metadata.getViewMD() ?? {};
    const { perPage, initialRecords } = pageSizes(this.viewMD);
    this.perPage = perPage;
    this.initialRecords = initialRecords;
    this.columnMD = listColumns(metadata);
    this.columns = pagingColumns(this.viewMD, this.columnMD);
    this.completeColumns();
  }

  /**
   * Business code gets the metadata with the first records, and then sees the columns as the list
   * does.
   */
  private completeColumns(): void {
    const toolTipforFilter = frameworkText('TOOLTIP_FILTER');
    for (const [index, column] of this.columnMD.entries()) {
      const shown = this.columns[index];
      Object.assign(column, {
        HEADER_VAL: shown?.HEADER_VAL,
        FLD_SORTABLE_IND: shown?.SORTABLE,
        FLD_FILTER_ENABLE_IND: shown?.FILTER_ENABLED,
        DRILLDOWN_IND: column.FLD_DD_REQ_IND,
        toolTipforSorting: shown?.toolTipforSorting,
        toolTipforFilter,
      });
    }
  }

  getViewColumnMD(): Column[] {
    return this.columnMD;
  }

  getViewType(): string | undefined {
    return this.viewMD.FLD_VIEW_TYPE;
  }
}
