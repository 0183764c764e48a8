import { LOGGER } from '#core/log/logger';
import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { filterLists, type ScriptFilter } from '#kit/widgets/wrapper/filterLists';
import { showError, showMissing } from '#kit/widgets/wrapper/showError';
import { changeStore } from '#kit/widgets/wrapper/storeChange';
import { headerAt, type StyleRequest, styleTargets } from '#kit/widgets/wrapper/targets';
import { isClassicGrid, isList } from '#workspace/widgets/viewTypes';
import type { StoreChange } from '#workspace/widgets/widgetManager';
import { type ColumnChoice, setColumnShown } from './columns';
import { listFamily } from './listFamilies';
import { selectRows } from './selectRows';
import { WrappedElement } from './wrappedElement';

type Index = number | string;

interface SortRequest {
  sortBy?: string;
  /** "DESC" in any case. Anything else means ascending. */
  sortOrder?: string;
  /** Only "column" is supported. */
  sortType?: string;
}

const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10) || 0;

/** Business code uses this wrapper to work on the rows, columns and cells of a list. */
export class ListWrapper extends WrappedElement {
  isClassicGrids(): boolean {
    return isClassicGrid(this.getViewType());
  }

  protected get family() {
    return listFamily(this.getViewType());
  }

  private columnAt = (index: Index): string =>
    this.widgetDOM.find(headerAt(index)).attr('data-column-linked') ??
    this.widgetObject.renderer?.columnAt?.(index) ??
    '';

  getRecordsCount(): number | undefined {
    if (!this.isAPIValid()) return undefined;
    const { renderer, listData } = this.widgetObject;
    // A property list shows the fields of one record.
    const otherwise = this.getViewType() === 'PROPERTY' ? 1 : listData?.actualTotalCount;
    return wholeNumber(renderer?.recordsCount ?? otherwise);
  }

  getSelectedRows(): unknown {
    if (!this.isAPIValid()) return undefined;
    const { listData } = this.widgetObject;
    return listData ? listData.selectedData : this.widgetObject.getSelectedData?.();
  }

  setSelectedRows(rowIndex: Index[]): void {
    if (!this.isAPIValid()) return;
    selectRows({
      view: this.widgetObject,
      family: this.family,
      rows: this.getDOMforStyling({ selector: 'ROW', rowIndex }, true),
      firstColumn: this.columnAt(0),
      wanted: rowIndex.length,
    });
  }

  sort({ sortBy, sortOrder = '', sortType = 'column' }: SortRequest = {}): null | undefined {
    if (!this.isAPIValid()) return undefined;
    if (!sortBy || sortType.toUpperCase() !== 'COLUMN') {
      showError();
      return null;
    }
    this.sortColumn(sortBy, sortOrder.toUpperCase() === 'DESC' ? 'DESC' : 'ASC');
    return undefined;
  }

  sortColumn(columnId: string, order: 'ASC' | 'DESC'): void {
    if (isList(this.getViewType())) this.widgetObject.sortColumn?.(columnId, order);
    else showError('This API is Not Applicable for this view type');
  }

  applyFilter(filters: ScriptFilter[]): void {
    if (!this.isAPIValid()) return;
    if (isList(this.getViewType())) this.family.filter(this.widgetObject, ...filterLists(filters));
    else showMissing(this.getViewType());
  }

  getModifiedData(): unknown {
    if (!this.isAPIValid()) return undefined;
    const editable = this.widgetDOM.find('[data-grid-records] input[data-boolcheck="true"]');
    if (editable.length > 0) return this.family.modifiedData(this.widgetObject);
    LOGGER.info('This API is not supported.');
    return undefined;
  }

  showColumn(widget: HTMLElement | JQuery, columnId?: string, index?: Index): void {
    this.toggleColumn(widget, { columnId, index }, true);
  }

  hideColumn(widget: HTMLElement | JQuery, columnId?: string, index?: Index): void {
    this.toggleColumn(widget, { columnId, index }, false);
  }

  private toggleColumn(widget: HTMLElement | JQuery, column: ColumnChoice, isShown: boolean) {
    const { renderer } = this.widgetObject;
    if (renderer?.compactView && renderer.showInCards) renderer.showInCards(column, isShown);
    else setColumnShown($(widget as HTMLElement), column, isShown);
  }

  setStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle('addClass', request);
  }

  removeStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle('removeClass', request);
  }

  private changeStyle(change: 'addClass' | 'removeClass', request?: StyleRequest) {
    if (!this.isAPIValid()) return undefined;
    if (!request?.selector) {
      showError();
      return null;
    }
    const { className = '', delimiter = ' ' } = request;
    this.getDOMforStyling(request, true)[change](className.split(delimiter));
    return undefined;
  }

  /** Returns the classes of each element. */
  getStyle(request?: StyleRequest): string[] | null | undefined {
    if (!this.isAPIValid()) return undefined;
    if (!request?.selector) {
      showError();
      return null;
    }
    return this.getDOMforStyling(request, false)
      .toArray()
      .map(({ className }) => className);
  }

  /** To read the style of a row or a column, its first element is enough. */
  getDOMforStyling(request: StyleRequest, isSetting: boolean): JQuery {
    const { columnAt, widgetDOM } = this;
    const { rowAttribute } = this.family;
    const targets = styleTargets(request, { rowAttribute, columnAt });
    const isWhole = isSetting || !['ROW', 'COLUMN'].includes(request.selector?.toUpperCase() ?? '');
    if (isWhole) return widgetDOM.find(targets.join());
    return $(targets.flatMap((target) => widgetDOM.find(target).first().get()));
  }

  updateCellValue(columnId: string, rows: Index | object[], value: unknown, table?: object): void {
    const { renderer } = this.widgetObject;
    const index = isArray(rows) ? -1 : Number.parseInt(String(rows), 10);
    if (!isArray(rows) && !(index >= 0)) LOGGER.error('Invalid argument: ', rows);
    else if (!this.isClassicGrids()) showMissing(this.getViewType());
    else if (isArray(rows)) renderer?.updateCellValueByColData?.(columnId, rows, value, table);
    else renderer?.updateListAppCellValue?.(columnId, index, value, table);
  }

  updateStoreData(records: object[], options: StoreChange = {}): void {
    if (!isArray(records)) {
      LOGGER.error('Invalid format of data: ', records);
      return;
    }
    const store = this.isClassicGrids() ? this.widgetObject.getStore?.() : undefined;
    if (store) changeStore(store, records, options, this);
    else showMissing(this.getViewType());
  }
}
