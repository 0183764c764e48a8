/*
 * Holds what a paging list currently shows and gives the renderer, the groups, the row templates
 * and the filters one object to read from. Column order, sort information and the row template are
 * kept here, while settings, records, counts and paging are read through from the view's model and
 * store at the moment of use. The view creates it after its model and store, and calls
 * `renderList` after filling the store with an accepted answer. `renderList` then decides which
 * parts are redrawn and whether plain rows or groups are drawn.
 */
import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { inOrder } from '#kit/lists/columns';
import type { FilterTag } from '#kit/lists/filters/chosenFilters';
import type { FilterChoice } from '#kit/lists/filters/filterObject';
import type { ListSettings } from '#kit/lists/listSettings';
import { ListColumns } from '#kit/lists/model/listColumns';
import type { ListDataStore } from '#kit/lists/model/listDataStore';
import type { ListMetadataMassage } from '#kit/lists/model/listMetadata';
import type { ActionParams } from '#kit/lists/paging';
import { isSavedWithView, type PagingColumn } from '#kit/lists/pagingColumns';
import { selectionKind } from '#kit/lists/selection';
import { groupingColumns } from '#kit/lists/serverGroups';
import type { ColumnState } from '#workspace/contract/listView';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import type { ListFilter } from '../filters/listFilter';
import { ListContext } from '../shared/listContext';
import { ListUtility, type UtilityOwner } from '../shared/listUtility';
import { GroupRows } from './groupRows';
import type { PagingGridView } from './pagingGridView';
import { showAllExpander } from './rowDetails';
import { ListDataRenderer } from './templateRenderer';

declare global {
  interface VqLib {
    listRenderDataReady: typeof ListRenderDataReady;
  }
}

/** The current content of a paging list. */
export class ListRenderDataReady implements UtilityOwner {
  readonly listViewMD: ListMetadataMassage;
  /**
   * The same store object serves all answers; the view refills it before it calls `renderList`.
   */
  readonly listData: ListDataStore;
  readonly viewID: string;
  /** The columns in the order on the screen. */
  headerCols: PagingColumn[];
  /**
   * Keeps the column states apart from `headerCols`. `arrangeColumns` has to reorder both, or the
   * states would no longer match the screen.
   */
  private readonly columns: ListColumns;
  readonly pageVisible = 0;
  /** Only table lists can change to cards. */
  readonly compactView = false;
  /**
   * Unset until the first `renderList`, which reads it anew from the model for every drawing.
   */
  sortInfo?: { field: string; direction: string };
  /** A template for the whole row, which replaces the cells. */
  rowTempUrl: string;
  readonly templateClass: ListTemplateView;
  readonly context: ListContext;
  /**
   * Field initializers run before the constructor body, so `utility` and `groups` receive this
   * object while `listViewMD`, `listData` and `renderer` are still unset. Their constructors must
   * not read those.
   */
  readonly utility = new ListUtility(this);
  /** Draws the list on the page. */
  readonly renderer: ListDataRenderer;
  readonly groups = new GroupRows(this);

  /**
   * Expects a view whose `listViewMD`, `listData` and `model` are already set, as the `settings`
   * getter used here goes through `listview.model`.
   */
  constructor(
    readonly listview: PagingGridView,
    readonly filter: ListFilter,
  ) {
    const { listViewMD, listData, md } = listview;
    const { viewMD, columns } = listViewMD;
    this.listViewMD = listViewMD;
    this.listData = listData;
    this.viewID = this.settings.viewId;
    this.headerCols = columns;
    this.columns = new ListColumns(md, isSavedWithView);
    this.rowTempUrl = this.settings.rowTemplate;
    const contextMenu = md.md.CONTEXT_MENU_LIST;
    this.context = new ListContext({ contextMenu, viewMD, parent: listview });
    this.templateClass = new ListTemplateView(this);
    if (this.rowTempUrl) this.templateClass.instantiateBindingHandlers();
    listview.own(() => this.templateClass.dropAwaitedRows());
    // Comes last, so that the renderer is given an object whose columns, context and templates are
    // in place.
    this.renderer = new ListDataRenderer(this);
  }

  get viewMD() {
    return this.listViewMD.viewMD;
  }

  get settings(): ListSettings {
    return this.listview.model.settings;
  }

  get viewType(): string | undefined {
    return this.settings.viewType;
  }

  get headerArrayContent(): ColumnState[] {
    return this.columns.states;
  }

  get dupHeaderArrayContent(): ColumnState[] {
    return this.columns.firstStates;
  }

  get records(): StoreRecord[] {
    return this.listData.records;
  }

  /**
   * Uses the store's own count and not `records.length`. For grouped lists the view passes the
   * store a total but no rows, so the length would say nothing there.
   */
  get recordsCount(): number {
    return this.listData.actualTotalCount;
  }

  get pages(): number {
    return this.listview.model.pages;
  }

  get actionParams(): ActionParams {
    return this.listview.model.paging;
  }

  get sortOrder(): ActionParams {
    return this.actionParams;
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

  filterTags(): FilterTag[] {
    return this.filter.tags();
  }

  get headerArray(): PagingColumn[] {
    return this.headerCols;
  }

  get listHeaderCont(): HTMLElement {
    return this.renderer.listHeaderCont;
  }

  get listBodyCont(): HTMLElement {
    return this.renderer.listBodyCont;
  }

  /**
   * Head cells without the attribute are left out. The spread makes a real array of the node list,
   * so callers can use the array methods on it.
   */
  headerCells(): HTMLElement[] {
    return [...this.listHeaderCont.querySelectorAll<HTMLElement>('th[data-column-linked]')];
  }

  /**
   * Replaces the `headerCols` array, so code that kept the old one still has the old order. The
   * renderer is not called from here.
   */
  arrangeColumns(columnIds: string[]): void {
    this.headerCols = inOrder(this.headerCols, columnIds, ({ COL_ID }) => COL_ID);
    this.columns.arrange(columnIds);
  }

  /** Returns the columns by which the records are grouped, from the outermost level on. */
  get fieldPosInGroup(): PagingColumn[] {
    // Other view types get an empty array, so callers can loop over the levels without checking
    // the type.
    return this.viewType === 'ADVGROUP' ? groupingColumns(this.headerCols) : [];
  }

  get rowSelection(): boolean {
    return selectionKind(this.settings.selectionType) === 'row';
  }

  get hasActionColumn(): boolean {
    const { hasContextActions, hasDetailAction } = this.settings;
    return hasContextActions || hasDetailAction;
  }

  /** The number of columns, including hidden ones. */
  getColLen(): number {
    const { hasContextColumn } = this.settings;
    // One column is always counted, and the others only if the settings ask for them. With 5
    // header columns, row selection and an action column but no context column, three entries are
    // true and the result is 8.
    const others = [true, this.rowSelection, hasContextColumn, this.hasActionColumn];
    return this.headerCols.length + others.filter(Boolean).length;
  }

  /** The templates of columns may fill their cells later, with content of any width. */
  get keepsWidths(): boolean {
    // A single column with a template is enough to give up the fixed widths, and so is a template
    // for the whole row.
    const hasTemplates = this.headerCols.some(({ TEMPLATE_CONFIG }) => TEMPLATE_CONFIG);
    return this.viewType === 'PAGING' && !this.rowTempUrl && !hasTemplates;
  }

  get hasNextPage(): boolean {
    return this.listview.model.hasNextPage;
  }

  // Drawing

  /** Draws an answer. The first rows are kept, up to the given number. */
  renderList(records: StoreRecord[], kept: number): void {
    const { renderer } = this;
    // Set before the drawing starts, so that code running inside `withTable` finds the current
    // sort order.
    this.sortInfo = this.listview.model.sortInfo;
    renderer.withTable(() => {
      // With nothing kept the list starts over, so the order, the filters and the expander are
      // brought up to date. When rows are added below 20 kept ones, for instance, these parts stay
      // as they are.
      if (kept === 0) {
        renderer.showOrder();
        renderer.renderFilters();
        // Looks at this answer's records and not at the store, which has no rows in a grouped
        // list. An empty answer passes false.
        showAllExpander(this, records.length > 0);
      }
      // Groups draw themselves from the given records. The return skips the plain body and its
      // footer.
      if (this.viewType === 'ADVGROUP') {
        this.groups.draw(records);
        return;
      }
      // Passes `kept` on, so the body can leave the rows already on the screen and add to them.
      renderer.renderListBody(records, kept);
      renderer.renderListFooter();
    });
  }

  /** Shows the controls that load further records. */
  enablePaginator(): void {
    this.renderer.showPager();
  }
}

// The view creates its instance from the import, so replacing this entry does not change the lists
// it builds.
vq.lib.listRenderDataReady = ListRenderDataReady;
