/*
 * Turns calls from business code into work on a widget: a call is checked, then passed to the
 * widget's frame, its multi view or the view on show. Rows, columns and cells are located by
 * WrappedRows, tools run through the shared listener, and records and filters go through helpers.
 * The frame, the view and the rows are looked up anew at each use, so a wrapper that is kept for
 * long follows a change of view. Most operations first ask isAPIValid and do nothing once the
 * widget has left the page. Loading the module registers the class, so it has to be imported
 * before a wrapper is requested.
 */
import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isArray, isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { widgetHelp } from '#kit/widgets/helpHandler';
import { childWidgets } from '#kit/widgets/wrapper/childWidgets';
import { refuseFormat } from '#kit/widgets/wrapper/exportView';
import { filterFields, isFilterable } from '#kit/widgets/wrapper/filterFields';
import type { ScriptFilter } from '#kit/widgets/wrapper/filterLists';
import { showError, showMissing } from '#kit/widgets/wrapper/showError';
import { type ChangedStore, changeStore } from '#kit/widgets/wrapper/storeChange';
import { type StyleRequest, styleTargets, unsupported } from '#kit/widgets/wrapper/targets';
import { isClassicGrid } from '#workspace/widgets/viewTypes';
import type { StoreChange } from '#workspace/widgets/widgetManager';
import { widgets } from '#workspace/widgets/widgets';
import type { Portlet } from '../widgets/portlet/portlet';
import { widgetListener } from '../widgets/tools/widgetListener';
import { type PartsRequest, WrappedRows, type WrappedView } from './wrappedRows';

type Index = number | string;

interface WrappedWidget {
  widgetId?: string;
  portlet?: Portlet;
}

interface SortRequest {
  sortBy?: string;
  /** "DESC" in any letter case sorts in descending order, and anything else in ascending order. */
  sortOrder?: string;
  /** Only "column" is possible. */
  sortType?: string;
}

/** The parts of a widget's frame that can be shown and hidden. */
const parts: Record<string, string> = {
  HEADER: '[data-role="header"]',
  FOOTER: '[data-role="footer"]',
  TOOLS: '[data-role="header"] [data-icon="toolsIcon"] > span:first-of-type',
};

/** The tools of a widget by the formats that they export to. */
const exportTools: Record<string, string> = { PDF: 'pdf', EXCEL: 'excel', CSV: 'CSV' };

/** Gives business code the operations on a widget on the screen. They affect the view on show. */
export class WidgetWrapper {
  /**
   * Fixed at construction. It decides whether refresh and getChildWidgetIds work on the child
   * widgets or on the widget itself.
   */
  readonly isContainerWidget: boolean;

  constructor(readonly widgetObject: WrappedWidget) {
    this.isContainerWidget = widgetObject.portlet?.isParentInd?.toUpperCase() === 'Y';
    if (this.isContainerWidget) LOGGER.info("API won't Support Multi App Widgets");
  }

  get widgetId(): string {
    return this.widgetObject.widgetId ?? '';
  }

  /** Business code finds its own elements in here. */
  get widgetDOM(): JQuery {
    // Without a frame this is an empty collection, so callers can search and style it without a
    // check of their own.
    return $(this.frame?.getWidgetObject() ?? []);
  }

  private get frame(): Portlet | undefined {
    return this.widgetObject.portlet;
  }

  private get view(): WrappedView | undefined {
    return this.frame?.mvConf?.viewObj;
  }

  /**
   * Built for each use, because WrappedRows notes in its constructor whether the view is grouped.
   * A kept instance would search for the wrong elements after a change of view.
   */
  private get rows(): WrappedRows {
    return new WrappedRows(this.widgetDOM, this.view);
  }

  private get children() {
    return this.isContainerWidget ? childWidgets(this.frame?.widgetMD ?? {}) : [];
  }

  /** Returns false after the widget has left the page, since callers may keep a wrapper longer. */
  isAPIValid(): boolean {
    // The first element decides. A widget without a frame has none and counts as gone.
    return this.widgetDOM[0]?.isConnected ?? false;
  }

  /** Reports a wrong call. The user only sees it if there is a message. */
  showError(message?: string): null {
    // An empty message counts as none. The null is meant to be returned by the calling operation,
    // where it marks a refused call.
    if (message) showErrorWin(message);
    else showError();
    return null;
  }

  getViewType(): string {
    return this.view?.md?.FLD_VIEW_TYPE ?? '';
  }

  getRecordsCount(): number | undefined {
    if (!this.isAPIValid()) return undefined;
    const store = this.view?.store as { getTotalCount?(): unknown } | undefined;
    // A missing store or a count that is no number gives 0, while undefined is kept for a widget
    // that has left the page.
    return Number.parseInt(String(store?.getTotalCount?.()), 10) || 0;
  }

  getChildWidgetIds(): object[] | undefined {
    // A widget that is no container gets an empty list, and one that has left the page gets
    // undefined.
    return this.isAPIValid() ? this.children : undefined;
  }

  refresh(): void {
    if (!this.isAPIValid()) return;
    // A container does not reload itself but passes the call on to its children through the
    // registry. Children that are not registered are skipped.
    for (const { WIDGET_ID = '' } of this.children) widgets.getWidget(WIDGET_ID)?.refresh();
    if (!this.isContainerWidget) this.frame?.mvConf?.refreshWidgetData();
  }

  setTitle(title: string): void {
    if (this.isAPIValid()) this.frame?.mvConf?.updateTitle(title);
  }

  getSelectedRows(): unknown {
    return this.isAPIValid() ? this.frame?.mvConf?.getSelectedData() : undefined;
  }

  /** The filters stay when the user refreshes the widget. */
  applyFilter(filters: ScriptFilter[]): void {
    const widget = this.isAPIValid() ? this.frame?.mvConf : undefined;
    if (!widget) return;
    // Checked before the filters are read, so a view that cannot filter keeps its state and sends
    // no request.
    if (!isFilterable(this.getViewType())) {
      showMissing(this.getViewType());
      return;
    }
    // The filters already set go in as well, so a filter on AMT joins an earlier one on CITY. If
    // the input is invalid there is no result, and the old filters stay.
    const fields = filterFields(widget.columnFilters, filters);
    if (!fields) {
      this.showError();
      return;
    }
    // Must be stored before the refresh, whose request is built from the filters of the widget.
    // Later refreshes send them again for the same reason.
    widget.columnFilters = fields;
    widget.refreshWidgetData();
  }

  updateStoreData(records: object[], options: StoreChange = {}): void {
    if (!this.isAPIValid()) return;
    const store = this.view?.store as ChangedStore | undefined;
    // The format is checked before the store, so wrong records are logged as such even in a view
    // that has no store.
    if (!isArray(records)) LOGGER.error('Invalid format of data: ', records);
    else if (store) changeStore(store, records, options, this);
    else showMissing(this.getViewType());
  }

  setSelectedRows(wanted: Index | Index[]): null | undefined {
    if (!this.isAPIValid()) return this.showError();
    // Accepts a single index as well as a list: '0' becomes ['0'], and [0, '2'] stays as it is.
    const rows = [wanted].flat();
    const boxes = this.view?.drawing?.boxes;
    if (!boxes) {
      LOGGER.info('Selection type is NULL for this View - No rows can be selected');
      return undefined;
    }
    if (boxes.isSingle && rows.length > 1) {
      const reason = 'Only one row can be selected.';
      LOGGER.info(`Selection type is ${boxes.type} for this view.${reason}`);
    }
    // For a single selection [2, 1] is cut to [2], so the first entry wins and not the last. An
    // empty list selects nothing.
    for (const row of boxes.isSingle ? rows.slice(0, 1) : rows) boxes.select(Number(row));
    return undefined;
  }

  /** Without a row it folds the whole widget. */
  collapse(row?: Index): null | undefined {
    return this.fold(true, row);
  }

  expand(row?: Index): null | undefined {
    return this.fold(false, row);
  }

  private fold(isCollapsing: boolean, row?: Index): null | undefined {
    if (!this.isAPIValid()) return this.showError();
    // Compared with undefined because row 0 is a valid row and must not fold the whole widget.
    if (row === undefined) {
      this.runTool(isCollapsing ? 'collapse' : 'expand');
      return undefined;
    }
    const table = this.view?.drawing?.table;
    const element = table?.rowAt(Number(row));
    // Collapsing needs an open row and expanding a closed one. In the other cases, or if the row
    // does not exist, nothing happens and no error is reported.
    if (!table || !element || table.isOpen(element) !== isCollapsing) return undefined;
    // The others must be closed first, since closing them after the toggle would shut the row just
    // opened.
    if (!isCollapsing) table.closeAll();
    table.toggle(element, !isCollapsing);
    return undefined;
  }

  private runTool(tool: string): void {
    // Looked up at the time of the call, so handlers that join the listener later are found. The
    // name keeps its letter case: 'pdf' leads to pdfHandler and 'CSV' to CSVHandler. A tool
    // without a handler does nothing.
    const handler = widgetListener[`${tool}Handler`];
    const { eventParams } = this.frame?.attachAdditionalAttributes(tool) ?? {};
    if (isFunction(handler)) handler.apply(widgetListener, [eventParams, this.frame] as never[]);
  }

  show(part = '', value: Index = ''): void {
    if (!this.isAPIValid()) return;
    // Help is no part of the frame, so it is handled before toggle, which would reject it. The
    // call does not wait for the help to open.
    if (part.toUpperCase() === 'HELP') void widgetHelp.execute(`m_${this.widgetId}_Help.htm`);
    else if (!this.toggle(part, value, true)) this.showError(unsupported(part));
  }

  hide(part = '', value: Index = ''): void {
    // An unknown part is just logged here, whereas show reports it as an error.
    if (this.isAPIValid() && !this.toggle(part, value, false)) LOGGER.info(unsupported(part));
  }

  /** Returns false for an unknown part. */
  private toggle(part: string, value: Index, isShown: boolean): boolean {
    const { widgetDOM, rows } = this;
    const name = part.toUpperCase();
    if (name === 'COLUMN-ID') rows.showColumn(isShown, String(value));
    else if (name === 'COLUMN-INDEX') rows.showColumn(isShown, '', value);
    else {
      // A missing or unreadable index becomes NaN. That matches no row, so a forgotten value does
      // not affect the first one.
      const row = Number.parseInt(String(value), 10);
      const selector = name === 'ROW-INDEX' ? `[data-row-index="${row}"]` : parts[name];
      // An empty name stands for the whole widget. Any other name without a selector is refused
      // before an element is touched.
      if (name && !selector) return false;
      const elements = selector ? widgetDOM.find(selector) : widgetDOM;
      // Clearing the inline value hands the display back to the style sheets, so a table row
      // becomes a table row again and not a block.
      elements.css('display', isShown ? '' : 'none');
    }
    return true;
  }

  /**
   * The first argument is ignored but keeps its place, because callers pass the widget first, as
   * in showColumn('W1', 'NO'). Without an id and an index nothing happens.
   */
  showColumn(_widget: unknown, columnId?: string, index?: Index): void {
    this.rows.showColumn(true, columnId, index);
  }

  hideColumn(_widget: unknown, columnId?: string, index?: Index): void {
    this.rows.showColumn(false, columnId, index);
  }

  exportData(type = 'PDF'): void {
    if (!this.isAPIValid()) return;
    const tool = exportTools[type.toUpperCase()];
    // RTF, IMAGE and HTML are reported as not yet implemented, and other unknown formats as
    // invalid.
    if (tool) this.runTool(tool);
    else refuseFormat(type, ['RTF', 'IMAGE', 'HTML']);
  }

  sort({ sortBy, sortType = 'column', sortOrder = '' }: SortRequest = {}): null | undefined {
    const isPossible = sortBy && sortType.toUpperCase() === 'COLUMN';
    // Both the column and the sort type are checked before the view is touched. A view without a
    // table then ignores the call and returns undefined.
    if (!isPossible || !this.isAPIValid()) return this.showError();
    const direction = sortOrder.toUpperCase() === 'DESC' ? 'DESC' : 'ASC';
    this.view?.drawing?.table?.sort({ columnId: sortBy, direction });
    return undefined;
  }

  setStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle(true, request);
  }

  removeStyle(request?: StyleRequest): null | undefined {
    return this.changeStyle(false, request);
  }

  private changeStyle(isAdding: boolean, request?: StyleRequest): null | undefined {
    // The request is checked before the widget, so a missing selector gives null even after the
    // widget has left the page, while a complete request then gives undefined.
    if (!request?.selector) return this.showError();
    if (!this.isAPIValid()) return undefined;
    // With "," as the delimiter, 'late, dear' becomes 'late  dear'. The extra space does no harm,
    // because jQuery splits class names at any run of white space.
    const classes = (request.className ?? '').split(request.delimiter ?? ' ').join(' ');
    const elements = $(this.rows.find(request as PartsRequest).flat());
    elements.toggleClass(classes, isAdding);
    return undefined;
  }

  /** Returns the classes of each row and each cell, and those of the first cell of each column. */
  getStyle(request?: StyleRequest): string[] | null | undefined {
    if (!request?.selector) return this.showError();
    if (!this.isAPIValid()) return undefined;
    const found = this.rows.find(request as PartsRequest);
    const wanted = request.selector === 'COLUMN' ? found.map((cells) => cells.slice(0, 1)) : found;
    // Rows and cells that were not found leave no gap: rows [0, 9] of a short list give one text,
    // so the results cannot be matched to the request by position.
    return wanted.flat().map(({ className }) => className);
  }

  /** Serves callers whose rows have attributes of their own. To read a style, the first element is enough. */
  getDOMforStyling(request: StyleRequest, isSetting: boolean): JQuery {
    const { widgetDOM } = this;
    const rowAttribute = isClassicGrid(this.getViewType()) ? 'data-grid-rowindex' : 'data-rowindex';
    // Translates a column index into the column named by the title with that index, or into an
    // empty text if there is none.
    const columnAt = (index: Index) =>
      widgetDOM.find(`[data-thindex="${Number(index)}"]`).attr('data-column-linked') ?? '';
    const targets = styleTargets(request, { rowAttribute, columnAt });
    const found = targets.map((target) => widgetDOM.find(target));
    // Setting needs every match of each target, while reading takes the first match per target.
    return $(found.flatMap((elements) => (isSetting ? elements : elements.first()).get()));
  }

  /** "TOOLSBAR" puts all tools side by side, anything else into a menu. */
  showToolsAs(form = ''): null | undefined {
    if (!this.isAPIValid()) return this.showError();
    this.frame?.setToolBar(form.toUpperCase() === 'TOOLSBAR');
    return undefined;
  }

  createColumnFilter(): unknown {
    return this.callView('createColumnFilter');
  }

  filterByColumn(): unknown {
    return this.callView('filterByColumn');
  }

  callMulti(...given: unknown[]): unknown {
    return this.callView('callMulti', ...given);
  }

  setMarkers(...given: unknown[]): unknown {
    return this.callView('setMarkers', ...given);
  }

  /**
   * Views differ in what they offer, so the operation is looked up by name and runs with the view
   * as its receiver. The result is undefined both if the view lacks it and if the widget has left
   * the page.
   */
  private callView(name: string, ...given: unknown[]): unknown {
    const { view } = this;
    const operation = this.isAPIValid() && view ? Reflect.get(view, name) : undefined;
    return isFunction(operation) ? operation.apply(view, given as never[]) : undefined;
  }
}

// The class is reached in two ways, by component type and by its published name. Both texts are
// looked up from elsewhere and must stay as they are.
VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper as never);
publish('vq.lib.widgetWrapper', WidgetWrapper);
