/*
 * Gives business code one object per widget with which to read and change it: title, records,
 * selection, filters, styles, visible parts and exports. Methods that act on the widget ask first
 * whether it still exists and do nothing once it is destroyed. They then work through the header
 * or through the grid that the header knows. Both are looked up at each call, so a wrapper that is
 * kept follows a change of view. A container has no header, so its title is set on the widget
 * itself and a refresh goes to its children.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import type { SortDirection } from '#kit/lists/sorting';
import { childWidgets } from '#kit/widgets/wrapper/childWidgets';
import { filterFields, isFilterable } from '#kit/widgets/wrapper/filterFields';
import type { ScriptFilter } from '#kit/widgets/wrapper/filterLists';
import { showError, showMissing } from '#kit/widgets/wrapper/showError';
import { changeStore } from '#kit/widgets/wrapper/storeChange';
import { type StyleRequest, unsupported } from '#kit/widgets/wrapper/targets';
import type { StoreChange } from '#workspace/widgets/widgetManager';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { widgets } from '#workspace/widgets/widgets';
import { Container } from '../toolkit/base/container';
import type { Grid } from '../toolkit/grid/gridTypes';
import type { Panel } from '../toolkit/panel/panel';
import type { MultiView } from '../widgets/multiView/multiView';
import { changedRecords } from './changedRecords';
import { classesOf, elementsToChange, elementsToRead } from './gridStyles';

/**
 * Both members are optional in the type, since scripts are not type-checked, but sorting refuses a
 * request that lacks either.
 */
interface SortRequest {
  sortBy?: string;
  /** "ASC" or "DESC", in any letter case. */
  sortOrder?: string;
}

/** A widget that contains others has a layout with them, and no header. */
type Wrapped = MultiView & { mwc?: { childWidgets?: ChildWidget[] } };

interface ApiCheck {
  widgetObject: Wrapped;
  apiName: string;
}

/**
 * Describes just the one method needed for an export. The manager is cast to this type, so the
 * compiler does not check that it has the method.
 */
interface FormManager {
  exportForForms(type: string, title: string): void;
}

/** The methods with which business code changes a widget on the page. They concern the view on show. */
export class WidgetWrapper {
  constructor(readonly widgetObject: Wrapped) {}

  /** The widget's elements, among which business code finds its own. */
  get widgetDOM(): JQuery {
    return $(this.widgetObject.element);
  }

  createConfigObj(widgetObject: Wrapped, apiName: string): ApiCheck {
    return { widgetObject, apiName };
  }

  /** Says whether the widget still exists, since callers may keep a wrapper for longer. */
  isAPIValid({ widgetObject }: ApiCheck): boolean {
    return !widgetObject.isDestroyed;
  }

  showError(message?: string): void {
    showError(message);
  }

  /**
   * Gives "Unknown" for a container or while no view is selected. The result also decides how an
   * export runs and whether a view without a grid can be filtered.
   */
  getViewType(): string {
    return this.header?.getSelectedViewMd()?.VIEW_MD?.FLD_VIEW_TYPE ?? 'Unknown';
  }

  getTitle(): string {
    return this.header?.getViewTitle() ?? '';
  }

  setTitle(title: string): void {
    if (!this.allows('setTitle')) return;
    if (this.header) this.header.updateViewTitle(title);
    else this.widgetObject.setTitle(title);
  }

  /**
   * A view without a grid counts as having no records.
   */
  getRecordsCount(): number {
    return this.grid?.getStore().getCount() ?? 0;
  }

  /**
   * A destroyed widget gives undefined, and one without children an empty list.
   */
  getChildWidgetIds(): object[] | undefined {
    return this.allows('getChildWidgetIds') ? this.children : undefined;
  }

  refresh(): void {
    if (!this.allows('refresh')) return;
    // Each child refreshes through its own wrapper, so nested containers pass the call further
    // down. Ids that are not registered are skipped.
    for (const { WIDGET_ID = '' } of this.children) widgets.getWidget(WIDGET_ID)?.refresh();
    this.header?.refresh();
  }

  print(): void {
    if (this.allows('print')) this.header?.print();
  }

  exportData(wantedType?: string | null): void {
    if (!this.allows('exportData')) return;
    // An empty string counts as no type, which is why this is not a check for null alone.
    const type = wantedType || 'PDF';
    // Forms are exported by their own manager, with the type as given. For other views the header
    // gets XLS in place of "excel" in any letter case, and other names go through unchanged.
    if (this.getViewType() === 'FORM') {
      const form = this.widgetObject.getFormManager() as FormManager | undefined;
      form?.exportForForms(type, this.getTitle());
    } else this.header?.exportTemplate(type.toUpperCase() === 'EXCEL' ? 'XLS' : type);
  }

  sort(request?: SortRequest | null): unknown {
    const { sortBy, sortOrder } = request ?? {};
    // Comes before the check for existence, so a bad request gives null and an error even on a
    // destroyed widget, while a good one then gives undefined.
    if (!sortBy || !sortOrder) return this.refuse();
    if (!this.allows('sort')) return undefined;
    // "desc" becomes "DESC" here. The cast checks nothing, so any other word would reach the store
    // as it is.
    return this.grid?.getStore().sort(sortBy, sortOrder.toUpperCase() as SortDirection);
  }

  getSelectedRows(): unknown[] | undefined {
    if (!this.allows('getSelectedRows')) return undefined;
    // A container has no selection and gives an empty list.
    return this.header ? this.widgetObject.getSelectedData() : [];
  }

  setSelectedRows(rows: number[]): void {
    const grid = this.allows('setSelectedRows') ? this.grid : undefined;
    if (!grid) return;
    const { selectionType } = grid;
    // Just the empty string forbids selecting. With any type but ROW_SINGLE all the given rows are
    // selected.
    if (selectionType === '') {
      LOGGER.info('Selection type is null. No can be selected for this view.');
      return;
    }
    const isSingle = selectionType === 'ROW_SINGLE';
    if (isSingle && rows.length > 1) {
      const reason = 'Only one row can be selected for this view.';
      LOGGER.info(`Selection type is ${selectionType} .${reason}`);
    }
    const selection = grid.getSelectionModel();
    // The second argument adds to the selection, so [2, 0] leaves both rows selected. A grid for
    // single selection gets the first row of the list.
    for (const row of isSingle ? rows.slice(0, 1) : rows) selection.selectRow(row, true);
  }

  applyFilter(filters: ScriptFilter[]): void {
    if (!this.allows('applyFilter')) return;
    const { header } = this;
    // Filtering takes a header, and either a grid or a view type that can be filtered without one.
    if (!header || !(this.grid || isFilterable(this.getViewType()))) {
      showMissing(this.getViewType());
      return;
    }
    // The script's filters are numbered after those already there: with one on NO, a new one on
    // CITY becomes FILTER2 and the count 2. Without a result, nothing is applied and an error is
    // shown.
    const fields = filterFields(header.getColumnFilters(), filters);
    if (fields) header.applyColumnFilters(fields);
    else this.showError();
  }

  updateStoreData(records: object[], options: StoreChange = {}): void {
    if (!this.allows('updateStoreData')) return;
    const { grid } = this;
    // The format is checked before the grid is looked at, so wrong data is reported for any view.
    if (!isArray(records)) LOGGER.error('Invalid format of data: ', records);
    else if (grid) changeStore(changedRecords(grid.getStore()), records, options, this);
    else showMissing(this.getViewType());
  }

  /** Returns the records that the user has changed in the grid. */
  getModifiedData(): object[] | undefined {
    const grid = this.allows('getModifiedData') ? this.grid : undefined;
    const rows = grid?.getStore().changedRows();
    // The data objects are passed on without being copied here, so callers should treat them as
    // the grid's own.
    return rows?.map(({ data }) => data);
  }

  setStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle('setStyle', 'add', request);
  }

  removeStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle('removeStyle', 'remove', request);
  }

  /** Returns the classes of each element. */
  getStyle(request?: StyleRequest): string[] | null | undefined {
    if (!request?.selector) return this.refuse();
    const selector = request.selector.toUpperCase();
    // Reading the style of a calendar gives undefined without an error. A missing selector was
    // refused above with null.
    if (!this.allows(`getStyle_${selector}`) || selector === 'CALENDAR') return undefined;
    const { grid } = this;
    // A view without a grid gives an empty list.
    return grid ? elementsToRead(grid, request).map(({ className }) => className) : [];
  }

  show(part?: string | null, value?: unknown): unknown {
    const isHelp = part?.toUpperCase() === 'HELP';
    // Help is an action of the view and not a part with a visible state, so it never reaches the
    // toggle. Hiding it does, and is reported as unsupported.
    if (!isHelp) return this.toggle('show', part || 'WIDGET', value);
    return this.allows('show_HELP') ? this.widgetObject.handleToolAction('HELP') : undefined;
  }

  hide(part?: string | null, value?: unknown): unknown {
    return this.toggle('hide', part || 'WIDGET', value);
  }

  collapse(): void {
    if (this.allows('collapse')) this.owner?.collapse();
  }

  expand(): void {
    if (this.allows('expand')) this.owner?.expand();
  }

  /** With "TOOLSBAR" all tools stand side by side, and otherwise in the menu for more. */
  showToolsAs(form = ''): void {
    if (!this.allows('showToolsAs')) return;
    if (form.toUpperCase() === 'TOOLSBAR') this.header?.getToolbar();
    else this.header?.switchMore();
  }

  saveView(): void {
    if (this.allows('saveView')) this.header?.savePreference();
  }

  /** Removes the view on show. */
  deleteView(): void {
    // Gives false for a destroyed widget and undefined without a header. Either way nothing is
    // removed.
    const viewId = this.allows('deleteView') && this.header?.getSelectedViewId();
    if (viewId) this.header?.removePreference(viewId);
  }

  private get children() {
    return childWidgets({ CHILD_WIDGETS: this.widgetObject.mwc?.childWidgets });
  }

  private get header() {
    return this.widgetObject.mvh;
  }

  /**
   * Found through the header, so a container has no grid, and callers must allow for undefined.
   */
  private get grid(): Grid | undefined {
    return this.header?.getGridCmp() as Grid | undefined;
  }

  /**
   * The panel around the view carries the title bar, so hiding, collapsing and expanding act on it
   * and not on the view.
   */
  private get owner(): Panel | undefined {
    return this.widgetObject.owner as Panel | undefined;
  }

  /**
   * The name tells what is asked for. For styles, toggles and help it includes the target, as in
   * "hide_COLUMN-ID" or "setStyle_ROW".
   */
  private allows(apiName: string): boolean {
    return this.isAPIValid(this.createConfigObj(this.widgetObject, apiName));
  }

  /**
   * Null marks a request that was wrong, as opposed to undefined, which callers also get when the
   * widget is gone.
   */
  private refuse(): null {
    this.showError();
    return null;
  }

  /**
   * Adding and removing differ only in the classList method that is called. When the widget is
   * gone or has no grid, the list of elements is empty and the loop does nothing.
   */
  private changeStyle(apiName: string, change: 'add' | 'remove', request?: StyleRequest) {
    if (!request?.selector) return this.refuse();
    const isAllowed = this.allows(`${apiName}_${request.selector.toUpperCase()}`);
    const elements = isAllowed && this.grid ? elementsToChange(this.grid, request) : [];
    for (const { classList } of elements) classList[change](...classesOf(request));
    return undefined;
  }

  /**
   * Names are compared in upper case, but the error for an unknown one quotes the caller's
   * spelling. Only the whole widget returns its panel; the other parts give undefined.
   */
  private toggle(apiName: 'show' | 'hide', part: string, value: unknown): unknown {
    const name = part.toUpperCase();
    if (!this.allows(`${apiName}_${name}`)) return undefined;
    const isShown = apiName === 'show';
    const { owner } = this;
    switch (name) {
      case 'WIDGET':
        owner?.setVisible(isShown);
        return owner;
      case 'COLUMN-ID':
        this.toggleColumn(this.grid?.cm.getIndexById(String(value)), isShown);
        break;
      case 'COLUMN-INDEX':
        this.toggleColumn(Number(value), isShown);
        break;
      case 'HEADER':
        // Hides the title bar alone, and the panel with its content stays visible.
        owner?.headerElement?.classList.toggle('x-hidden', !isShown);
        break;
      case 'FOOTER': {
        const bar = this.header?.bottomBar;
        // A bar without items is left as it is, so showing the footer does not bring up an empty
        // strip.
        if (bar instanceof Container && bar.items.length) bar.setVisible(isShown);
        break;
      }
      case 'ROW-INDEX':
        break;
      default:
        this.showError(unsupported(part));
    }
    return undefined;
  }

  /**
   * The column model stores what is hidden, so the flag is turned round: showing column 1 calls
   * setHidden(1, false). The default covers a missing grid, where no index could be looked up.
   */
  private toggleColumn(position = -1, isShown: boolean): void {
    this.grid?.cm.setHidden(position, !isShown);
  }
}

// Runs on import, so loading this module is enough to make wrappers available to the registry.
VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper as never);
publish('vq.lib.widgetWrapper', WidgetWrapper);
