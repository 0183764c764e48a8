/*
 * Turns the metadata of a widget into what a paging list reads: its page sizes and its columns.
 * One pass in initializeMassageMetadata derives everything, and the getters only hand out the
 * results. The pass also writes into the metadata it was given, because completeColumns adds the
 * list's own reading of the columns there.
 */
import { vq } from '../../../core/root';
import { VRB } from '../../../core/texts/resourceBundle';
import { type PageSizes, pageSizes } from '../../../kit/lists/paging';
import { listColumns, type PagingColumn, pagingColumns } from '../../../kit/lists/pagingColumns';
import type {
  Column,
  ViewMetadata,
  WidgetMetadata,
} from '../../../workspace/widgets/widgetMetadata';

declare global {
  interface VqLib {
    listMetadataMassage: typeof ListMetadataMassage;
  }
}

/** What a paging list knows of its view. */
export class ListMetadataMassage implements PageSizes {
  declare metadata: WidgetMetadata;
  declare widgetMD: WidgetMetadata;
  declare viewMD: ViewMetadata;
  declare perPage: number;
  /** On the first page. */
  declare initialRecords: number;
  declare columns: PagingColumn[];
  declare private columnMD: Column[];

  constructor(metadata?: WidgetMetadata) {
    if (metadata) this.initializeMassageMetadata(metadata);
  }

  /**
   * A caller that gave the constructor no metadata has to call this before it uses a getter, as
   * the fields do not exist until then. The columns come last, because they need viewMD.
   */
  initializeMassageMetadata(metadata: WidgetMetadata): void {
    this.metadata = metadata;
    this.widgetMD = metadata;
    this.viewMD = metadata.getViewMD() ?? {};
    Object.assign(this, pageSizes(this.viewMD));
    this.columnMD = listColumns(metadata);
    this.columns = pagingColumns(this.viewMD, this.columnMD);
    this.completeColumns();
  }

  /** Business code gets the metadata with the first records, and reads the columns as the list does. */
  private completeColumns(): void {
    const toolTipforFilter = VRB.getFWBundleValue('TOOLTIP_FILTER');
    // Pairs the two arrays by place, so pagingColumns has to return one column for each of
    // columnMD, in the same order.
    for (const [place, column] of this.columnMD.entries()) {
      const { HEADER_VAL, SORTABLE, FILTER_ENABLED, toolTipforSorting } = this.columns[
        place
      ] as PagingColumn;
      Object.assign(column, {
        HEADER_VAL,
        FLD_SORTABLE_IND: SORTABLE,
        FLD_FILTER_ENABLE_IND: FILTER_ENABLED,
        DRILLDOWN_IND: column.FLD_DD_REQ_IND,
        toolTipforSorting,
        toolTipforFilter,
      });
    }
  }

  getPerPage(): number {
    return this.perPage;
  }

  getViewMD(): ViewMetadata {
    return this.viewMD;
  }

  getViewColumnMD(): Column[] {
    return this.columnMD;
  }

  getWidgetMD(): WidgetMetadata {
    return this.widgetMD;
  }

  getViewType(): string | undefined {
    return this.viewMD.FLD_VIEW_TYPE;
  }
}

vq.lib.listMetadataMassage = ListMetadataMassage;
