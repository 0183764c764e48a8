import type { RequestParams } from '#core/server/requestConfig';
import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { isString } from '#core/values/kinds';
import { KeptFocus } from '#kit/document/forms/keptFocus';
import { showFromTop } from '#kit/document/page/showFromTop';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import type { ListSettings } from '#kit/lists/listSettings';
import { listSettings } from '#kit/lists/listSettings';
import type { ListModel } from '#kit/lists/model/listModel';
import type { SortDirection } from '#kit/lists/sorting';
import { WrittenMarkup } from '#kit/lists/writtenMarkup';
import { whenLoaded } from '#kit/windows/failedModule';
import type { ListView as ListContract, ListState } from '#workspace/contract/listView';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import { WidgetView } from '../../views/widgetView';
import type { Portlet } from '../../widgets/portlet';
import { withSavedViews } from '../../widgets/savedViews';
import type { ListFilter } from '../filters/listFilter';
import { coverList } from './coverList';
import { entriesIn, rowNumberOf } from './rowEntries';

/**
 * The base class of the phone's two lists. The frame's tools and business code call its members.
 */
export abstract class ExportableList extends WidgetView implements ListContract {
  declare portlet: WidgetFrame;
  declare model: ListModel;
  /** With "Y", the document is sent to the receivers. */
  isEmail?: string;
  SEND_TO?: string;
  store?: Store;
  declare renderer: ListState & { filter: ListFilter };
  declare keptFocus: KeptFocus;
  declare writtenMarkup: WrittenMarkup;
  /** The load that business code has requested before the list has started. */
  protected firstLoad?: () => void;

  abstract refresh(fields?: RequestParams): void;
  abstract sortColumn(columnId: string, direction: SortDirection): void;
  abstract getSelectedData(): unknown;
  abstract getModifiedData(): unknown;
  protected abstract recordOf(rowIndex: string): StoreRecord | undefined;

  override initialize(): void {
    super.initialize();
    this.writtenMarkup = new WrittenMarkup();
    askAboutRows(this, entriesIn(this.elem));
    this.keptFocus = new KeptFocus(this.elem, {
      selector: '[data-grid-records], .ws-list-row',
      recordIn: (row) => {
        const { UNIQUE_COLUMN: column } = this.model?.additionalData ?? {};
        return isString(column) ? this.recordOf(rowNumberOf(row) ?? '')?.[column] : undefined;
      },
    });
  }

  /** The handlers of the rows' menus read the id by this name, too. */
  get widgetID(): string {
    return this.widgetId;
  }

  /** Covers the list while it loads. The returned function uncovers it. */
  cover(text: string): (hasFailed?: boolean) => void {
    this.keptFocus.note();
    const uncover = coverList(this.elem, text);
    return (hasFailed) => {
      uncover();
      if (hasFailed) this.keptFocus.forget();
    };
  }

  /** Business code may change the metadata when records arrive, so it is read at each use. */
  get settings(): ListSettings {
    return listSettings(this.viewMd);
  }

  /** A load that business code requests before the start replaces the first one. */
  protected whenStarted(load: () => void): void {
    if (this.model) load();
    else this.firstLoad = load;
  }

  /** Call this when the user turns the page. */
  showFromTop(): void {
    showFromTop(this.elem.closest('.vq-app') ?? this.elem);
  }

  // A list has no model before it has started, and none after it has ended.

  getCurrentPage(): number {
    return this.model?.paging.currentPage ?? 1;
  }

  getRecords(): StoreRecord[] {
    return this.model?.records ?? [];
  }

  getListState(): ListState {
    const { sortInfo, headerArrayContent, saveAsColFilters } = this.renderer ?? {};
    return { sortInfo, headerArrayContent, saveAsColFilters };
  }

  finishFilter(goOn: () => void): void {
    if (this.renderer) this.renderer.filter.finish(goOn);
    else goOn();
  }

  exportToPDF(): void {
    this.exportAs('PDF');
  }

  exportToExcel(): void {
    this.exportAs('XLS');
  }

  exportToCSV(): void {
    this.exportAs('CSV');
  }

  exportToRTF(): void {
    this.exportAs('RTF');
  }

  /** Prints all records, with the current filters and in the current order. */
  print(): void {
    const { widgetId, md, store, renderer, model } = this;
    if (!store) return;
    const request = { ...store.params };
    // A list that sorts its records itself has no order in its request.
    if (request.clientSorting === true && model.sortInfo) {
      request.sort = model.sortInfo.field;
      request.dir = model.sortInfo.direction;
    }
    const list = { widgetId, md, request, states: renderer.headerArrayContent };
    void whenLoaded('The print of a list', import('#kit/files/printing/printList'), (code) =>
      code.printList(list),
    );
  }

  updateRemoveView(viewId: string, action: 'update' | 'remove'): void {
    withSavedViews(this.portlet as Portlet, (saved) => saved.updateRemoveView(viewId, action));
  }

  private exportAs(format: string): void {
    const { widgetId, md, store, renderer, isEmail, SEND_TO } = this;
    const list = { widgetId, md, standing: store?.params, columns: renderer.headerArrayContent };
    // The caller takes the receivers away at once.
    const mail = isEmail === 'Y' && { SEND_TO };
    void whenLoaded('The export of a list', import('./exportList'), ({ exportList }) =>
      exportList(format, list, mail),
    );
  }
}
