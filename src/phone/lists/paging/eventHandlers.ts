import { vq } from '#core/root';
import { controlAt } from '#kit/document/markup/controls';
import { readAddress } from '#kit/lists/cells';
import { isSingle, type RowCopy } from '#kit/lists/selection';
import type { ListOwner } from '../../views/rowTemplates/listOwner';
import { fillContextApp } from '../shared/contextApp';
import { bindContextControls } from '../shared/contextControls';
import { bindRowTaps, type ListTap, RowTaps, rowsOf } from '../shared/rowTaps';
import { bindAllRows } from './allRows';
import { bindPaging } from './paginator';
import type { ListRenderDataReady } from './renderState';
import { bindRowDetails } from './rowDetails';
import { bindRowMenus } from './rowMenus';
import { bindSorting } from './sorting';

/** Reacts to the user's actions on the rows of a paging list. */
export class ListEventHandlerRegistry extends RowTaps {
  declare readonly rendererData: ListRenderDataReady;

  constructor(rendererData?: ListRenderDataReady) {
    super();
    if (rendererData) this.rendererData = rendererData;
  }

  /** The element of the list is never replaced, so it has one listener for everything inside. */
  bind(): void {
    const { rendererData: state } = this;
    const { listview: list } = state;
    bindRowDetails(state);
    bindRowMenus(state);
    bindContextControls(list, {
      context: state.context,
      recordAt: (element) => this.recordAt(element),
    });
    bindRowTaps(list, this);
    bindAllRows(state);
    bindSorting(state);
    list.listen('click', '[data-grouped-header] > [data-header-data]', (event) => {
      state.groups.toggle(event.currentTarget.parentElement);
    });
    bindPaging(state);
  }

  /** Rows from a template call this after each of them. */
  checkLoadMore(state: ListOwner): void {
    state.enablePaginator?.();
  }

  setFilteredData(...filters: Parameters<ListRenderDataReady['setFilteredData']>): void {
    this.rendererData.setFilteredData(...filters);
  }

  recordAt(element: Element): RowCopy | undefined {
    const row = controlAt(element, rowsOf);
    return row ? this.listData.getRow(row.dataset.rowindex ?? '') : undefined;
  }

  private get listData() {
    return this.rendererData.listData;
  }

  protected get viewConf() {
    return this.rendererData.listview.viewConf;
  }

  protected get list(): HTMLElement {
    return this.rendererData.listview.elem;
  }

  protected get selectionType(): string | undefined {
    return this.rendererData.settings.selectionType;
  }

  protected readTap(cell: HTMLElement): ListTap | undefined {
    const record = this.recordAt(cell);
    if (!record) return undefined;
    const { itemData = '' } = cell.dataset;
    // The cell with the buttons of a row names only a column.
    const columnId = readAddress(itemData).columnId || itemData;
    const rowIndex = this.listData.indexOf(record);
    return { columnId, value: record[columnId], rowIndex, record };
  }

  protected selectRow(record: RowCopy): void {
    if (isSingle(this.selectionType)) this.listData.selectedData = record;
    else this.listData.updateSelectedData(record, true, false);
  }

  protected deselectRow(record: RowCopy): void {
    this.listData.updateSelectedData(record, false, isSingle(this.selectionType));
  }

  /**
   * With the check boxes, the selection is always an array, even if only one row can be selected.
   */
  override tickRow(row: Element, isSelected?: boolean): void {
    super.tickRow(row, isSelected);
    const { selectedData } = this.listData;
    if (!Array.isArray(selectedData)) this.listData.selectedData = [selectedData];
  }

  protected selectCell({ record }: ListTap): void {
    if (isSingle(this.selectionType)) this.listData.selectedData = [record];
    else this.listData.countCell(record, true);
  }

  protected deselectCell({ record }: ListTap): void {
    this.listData.countCell(record, false);
  }

  /**
   * The record on the screen keeps its original values, so earlier changes to the row are taken
   * from its last copy.
   */
  protected changeCell({ columnId, record }: ListTap): unknown[] {
    const { modifiedData } = this.listData;
    const earlier = modifiedData.findLast(({ rowIndex }) => rowIndex === record.rowIndex);
    Object.assign(record, earlier, { [columnId]: record[columnId] });
    modifiedData.push(record);
    return modifiedData;
  }

  protected fillContextApp(row: HTMLElement, { record }: ListTap): void {
    if (fillContextApp(this.rendererData.context, row, record)) this.markOnly(row);
  }
}

vq.lib.listEventHandlerRegistry = ListEventHandlerRegistry;
