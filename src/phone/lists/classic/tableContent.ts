import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isArray } from '#core/values/kinds';
import type { FilterChoice } from '#kit/lists/filters/filterObject';
import { type HeaderEntry, headerEntries } from '#kit/lists/headers';
import { type CellEntry, tableRows } from '#kit/lists/tableRows';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { classicForm } from '../filters/form/formTemplates';
import { ListFilter } from '../filters/listFilter';
import type { ListView } from './listView';
import { TableColumns } from './tableColumns';
import { footOptions, noDataOption, sortOptions, toolOptions } from './tableOptions';

/** The records of a table list, and what its templates read of them. */
export abstract class TableContent extends TableColumns {
  records: StoreRecord[] = [];
  additionalData: Fields = {};
  /** Of all pages. */
  recordsCount = 0;
  /** A template for the whole row, in place of cells. */
  rowTempUrl: string;
  readonly filter: ListFilter;

  constructor(config: { scope: ListView }) {
    super(config);
    const { ptScope: view } = this;
    const { TEMPLATE_ID, TEMPLATE_CONFIG } = this.viewMD;
    const hasRowTemplate = TEMPLATE_ID && TEMPLATE_ID !== 'NONE';
    this.rowTempUrl = hasRowTemplate ? readTemplateConfig(TEMPLATE_CONFIG) : '';
    this.filter = new ListFilter({
      md: view.md,
      filterPlace: view.elem,
      filterForm: classicForm,
      filterColumns: () => this.headerArray,
      loadFirstPage: () => view.refresh(),
    });
  }

  get viewType(): string | undefined {
    return this.viewMD.FLD_VIEW_TYPE;
  }

  /** The columns that together name a record: those that business code has asked with, or the answer's. */
  get primaryKey(): string[] {
    const asked = this.ptScope.getStore()?.params.primaryKey;
    return isArray(asked) ? (asked as string[]) : this.ptScope.primaryKey;
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  get saveAsColFilters() {
    return this.filter.saveAsColFilters;
  }

  setFilteredData(...filters: Parameters<ListFilter['setFilteredData']>): void {
    this.filter.setFilteredData(...filters);
  }

  renderFilterForm(choice: FilterChoice): void {
    this.filter.renderFilterForm(choice);
  }

  protected getListHead(): HeaderEntry[] {
    const { viewMD: view, headerData, headerArrayContent: states, additionalData } = this;
    return headerEntries({ view, columns: headerData, states, additionalData });
  }

  /** Every option of the last drawing is set anew, also those that nothing is left for. */
  protected templateOptions(): Fields {
    const { headerArray, records, viewType, primaryKey, additionalData } = this;
    return {
      ...toolOptions(this),
      ...sortOptions(this),
      ...footOptions(this),
      headerCols: headerArray,
      rows: this.prepareRows(this.pageRecords()),
      groupedRows: undefined,
      NODATA: records.length > 0 ? undefined : noDataOption(this),
      viewType,
      primaryKey,
      additionalData,
    };
  }

  /** A list whose records have all come at once shows them page by page. */
  private pageRecords(): StoreRecord[] {
    const { start, limit } = this.actionParams;
    const isPaged = this.ptScope.store?.params.clientPagination === true;
    return isPaged ? this.records.slice(start, start + limit) : this.records;
  }

  prepareRows(records: StoreRecord[]): CellEntry[][] {
    const { primaryKey, context, viewMD, rowTempUrl } = this;
    return tableRows(records, {
      columns: this.shownColumns(),
      primaryKey,
      uniqueKeyOf: this.uniqueKeyOf,
      contextType: viewMD.FLD_CONTEXT_COLUMN === 'Y' ? context.getMenuRenderType() : '',
      isRaw: rowTempUrl !== '',
    });
  }

  protected shownColumns(): HeaderEntry[] {
    return this.headerArray;
  }

  /** Without a column that tells records apart, their numbers do. */
  readonly uniqueKeyOf = (record: StoreRecord): unknown =>
    record[String(this.additionalData.UNIQUE_COLUMN)] ?? record.REC_CURR;
}
