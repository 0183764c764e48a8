/*
 * Fills the body of a list with one element per record and binds the taps and actions of the rows.
 * The owner first calls `instantiateBindingHandlers`, then `renderListBody`, which passes the
 * records through `createTemplate` and `renderRecords` to `applyTemplate`. Templates may arrive
 * late, so each drawing holds on to the lifetime of the content for which it began. The owner's
 * object is shared state: the decoded markup and the position of the latest row are written back
 * to it. Columns with templates of their own take a separate path through `renderColTemplate`.
 */
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { isString } from '#core/values/kinds';
import { isFilePath } from '#core/values/templateFiles';
import { htmlDecode } from '#core/values/texts';
import '#kit/actions/requestRow';
import type { RecordMenu } from '#kit/document/menus/recordMenu';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { bindTemplateHooks } from '#kit/document/templates/templateHooks';
import { type BodyData, type Cell, rowRecords, rowSurroundings } from '#kit/lists/rowRecords';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import { type Template, withCompiler } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { ListContext } from '../../lists/shared/listContext';
import { letKeysReach } from '../../lists/shared/rowKeys';
import { AwaitedRows } from './awaitedRows';
import { drawColumn, type TemplateColumn } from './columnTemplates';
import {
  type ListMetadata,
  type ListOwner,
  type ListView,
  listViewOf,
  type RowStore,
  rowStoreOf,
} from './listOwner';
import { bindRowActions, runAction } from './rowActions';
import '#kit/styles/records';

declare global {
  interface VqLib {
    listTemplateView: typeof ListTemplateView;
    /** The paging list supplies this class. */
    listEventHandlerRegistry?: new () => { checkLoadMore(owner: ListOwner): void };
  }
}

type AddRow = (row: HTMLElement) => void;

/**
 * Each record is a list of cells, and the first cell supplies the row index.
 */
interface RowData {
  records: Cell[][];
  additionalData: BodyData['additionalData'];
  /** Adds each row to the body. Without it, rows are added at the end. */
  addRow?: AddRow;
}

/** The lists whose markup has been decoded, with the result. Decoding it again would change it. */
const decodedMarkup = new WeakMap<ListOwner, string>();

/** The row's texts are its only content, so they name the button. A screen reader leaves articles out of a name. */
function nameByTexts(row: HTMLElement): void {
  row.setAttribute('role', 'button');
  for (const article of row.querySelectorAll('article')) article.setAttribute('role', 'none');
}

/** Draws the rows of a list with a template that the metadata names. */
export class ListTemplateView {
  declare listview: ListView;
  listViewMD?: ListMetadata | ViewMetadata;
  declare dataStore: RowStore;
  /** The actions that the list offers for a row. */
  context?: ListContext;
  declare fileUrl: string;
  declare basePath: string;
  /** The record of the latest long press. */
  rowData?: StoreRecord;
  colId?: string;
  colValue?: Element;
  /** Lasts as long as the body has its content. Late rows for an earlier one are dropped. */
  private content = new Lifetime();

  constructor(readonly scope: ListOwner) {}

  instantiateBindingHandlers(): void {
    const { scope } = this;
    this.listview = listViewOf(scope);
    this.listViewMD = scope.listViewMD ?? this.listview.listViewMD;
    // A paging list wraps its view metadata in `viewMD`, while a table list has it directly, so
    // the fallback takes it from the list view.
    this.context = new ListContext({
      contextMenu: this.listview.md.md.CONTEXT_MENU_LIST,
      viewMD: scope.listViewMD?.viewMD ?? (this.listview.listViewMD as ViewMetadata),
      parent: this.listview,
    });
  }

  renderListBody(given: { listBodyData: BodyData; dataStore: RowStore; addRow?: AddRow }): void {
    this.listview = listViewOf(this.scope);
    // Set before any template is requested, because `applyTemplate` reads it and a template may be
    // delivered at once.
    this.dataStore = given.dataStore;
    this.createTemplate({ ...this.createViewTmplOpts(given.listBodyData), addRow: given.addRow });
  }

  createViewTmplOpts(body: BodyData): RowData {
    return { records: rowRecords(body), additionalData: body.additionalData };
  }

  /**
   * `templates/row.vqtpl` gives `row.vqtpl`, and `getBasePath` gives `templates/`. Without a
   * slash, `lastIndexOf` returns -1, so the whole path is the name and the base is empty.
   */
  getFileUrl(path: string): string {
    return path.slice(path.lastIndexOf('/') + 1);
  }

  getBasePath(path: string): string {
    return path.slice(0, path.lastIndexOf('/') + 1);
  }

  isFile(path: string): boolean {
    return isFilePath(path);
  }

  createTemplate(data: RowData): void {
    const { scope } = this;
    const isFile = this.isFile(scope.rowTempUrl);
    // The stored result is compared with the present markup, so new markup from the owner is
    // decoded again, while the result of an earlier decoding is left alone.
    if (!isFile && decodedMarkup.get(scope) !== scope.rowTempUrl) {
      scope.rowTempUrl = htmlDecode(scope.rowTempUrl);
      decodedMarkup.set(scope, scope.rowTempUrl);
    }
    this.fileUrl = this.getFileUrl(scope.rowTempUrl);
    this.basePath = isFile ? this.getBasePath(scope.rowTempUrl) : '';
    // The template manager gets either a file name with its base path or the markup itself with an
    // empty one.
    this.renderRecords(isFile ? this.fileUrl : scope.rowTempUrl, data);
  }

  /** The body gets new content. Rows that are still being drawn must not be added to it. */
  dropAwaitedRows(): void {
    // Callbacks of the earlier drawing hold this object and see that it has ended. Ending it also
    // clears the timer that waits for more rows. The next drawing needs a fresh one, or its own
    // rows would be dropped.
    this.content.end();
    this.content = new Lifetime();
  }

  renderRecords(template: string, data: RowData): void {
    // `content` is read once here. Reading it again in a callback would give the lifetime of a
    // later drawing, and late rows would slip into it.
    const { scope, listview, content } = this;
    const header = scope.listHeaderCont?.querySelector('[data-item-id="gridColumnHeader"]');
    header?.classList.add('hidden');
    const contextMenu = this.contextMenu();
    const surroundings = rowSurroundings(data);
    // Whether a handler exists is decided once for the whole drawing. With one, a record is drawn
    // only when the handler goes on with it.
    const isAsked = VWEH.getHandler(listview.md.WIDGET_ID, VWEC.BEFORE_TEMPLATE_LOAD);
    const rows = new AwaitedRows(content, () => this.announceRows());
    for (const [recordIndex, record] of data.records.entries()) {
      const isLast = recordIndex === data.records.length - 1;
      const draw = (context: object, prepare?: () => void) => {
        // Counted before the template is requested. If the markup came first, the list could look
        // complete with this row still missing.
        rows.request(isLast);
        vq.templateManager
          .createTemplate(template, { contextMenu, ...context }, this.basePath)
          .getTemplate((markup: string) => {
            if (content.hasEnded) return;
            // Runs directly before the row is added, so that `isLast` and `recordIndex` describe
            // this row even if templates arrive late.
            prepare?.();
            // The index comes from the original record, even if a handler went on with a changed
            // one.
            this.applyTemplate(markup, this, record[0]?.rowIndex, data.addRow);
            rows.noteDrawn();
          });
      };
      if (isAsked) {
        // Called without an argument, it goes on with the record as it is.
        const goOn = (changed = record) => draw({ record: changed });
        listview.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, { record }, goOn);
      } else {
        draw({ record, ...surroundings }, () => {
          scope.isLast = isLast;
          scope.recordIndex = recordIndex;
        });
      }
    }
    // An empty list is not noted. It would otherwise start the long wait for a first row and then
    // be announced as drawn.
    if (data.records.length > 0) rows.noteListed();
  }

  /** The widget counts as drawn when the last of its first rows is there. */
  private announceRows(): void {
    const { viewConf, portlet, elem, keptFocus } = this.listview;
    announceFirstDrawing(portlet, { viewConf, elem });
    keptFocus?.giveBack();
  }

  /** Adds one row to the list. */
  applyTemplate(markup: string, _view: this, rowIndex: unknown, addRow?: AddRow): void {
    const { scope, listview, dataStore } = this;
    const { listBodyCont: body, isLast: isLastRecord, recordIndex } = scope;
    const { viewConf } = listview;
    const row = document.createElement('div');
    row.className = 'ws-list-row';
    row.dataset.itemId = `rowTemplate_container_${rowIndex}`;
    // Marks the row itself for taps, so a tap outside the marked elements of the template still
    // counts for the row.
    row.dataset.singleClick = 'true';
    row.dataset.rowIndex = String(rowIndex);
    row.innerHTML = markup;
    keepChoicesApart(listview, row);
    // A template may draw nothing for some records.
    if (markup.trim()) letKeysReach(row, listview.viewConf);
    // A plain `div` has a `tabIndex` of -1, so 0 means that the row was made reachable by keys and
    // needs a role and a name.
    if (row.tabIndex === 0) nameByTexts(row);
    // The control that loads more rows can only be the last child, so a look at that one element
    // spares a search through all rows.
    const last = body.lastElementChild;
    if (addRow) addRow(row);
    else if (last?.matches('tr.load-more')) {
      last.before(row);
      const Registry = vq.lib.listEventHandlerRegistry;
      if (Registry) new Registry().checkLoadMore(scope);
    } else body.append(row);
    // Told after the row is in the body, so a handler can find it there.
    viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem: body, isLastRecord, recordIndex });
    announceToLaunch(viewConf.WIDGET_ID, listview);
    // Repeated on the same body after each row. A tap is still told only once.
    this.bindListBodyHandlers({ bodyDOM: body, dataStore, listview });
  }

  bindListBodyHandlers(body: {
    bodyDOM: HTMLElement;
    dataStore: RowStore;
    listview: ListView;
  }): void {
    const { bodyDOM, dataStore, listview } = body;
    bindTemplateHooks(bodyDOM, {
      viewConf: listview.viewConf,
      getRow: (rowIndex) => dataStore.getRow(rowIndex),
    });
    this.contextActionHandler({ bodyDOM, dataStore });
  }

  /** Lets the user open the actions of the rows in an element. The records may come from another store. */
  contextActionHandler(
    { bodyDOM, dataStore }: { bodyDOM: HTMLElement; dataStore?: RowStore },
    _rows?: unknown,
    view: ListTemplateView = this,
  ): void {
    // Without a store, the view keeps the one from its last drawing.
    if (dataStore) view.dataStore = dataStore;
    bindRowActions(bodyDOM, view);
  }

  clickInsideContextHandler(
    event: Event,
    element: HTMLElement,
    action: RecordMenu['action'],
  ): void {
    event.preventDefault();
    // Keeps other listeners from also treating the tap on an action as a tap on the row.
    event.stopImmediatePropagation();
    runAction(element, action);
  }

  renderColTemplate(
    container: Element,
    columns: TemplateColumn[],
    rows: StoreRecord[],
    headerData?: unknown,
    previousRows?: StoreRecord[],
  ): void {
    // Each column is drawn on its own, so one whose template file is still loading does not hold
    // up the next.
    for (const column of columns) {
      const draw = (template: string | Template) =>
        this.renderColumns(template, container, column, rows, headerData, previousRows);
      const path = readTemplateConfig(column.TEMPLATE_CONFIG);
      if (!this.isFile(path)) {
        // Markup from the metadata has to be compiled first, so drawing it waits for the compiler.
        withCompiler(() => draw(path));
        continue;
      }
      vq.templateManager
        .createTemplate(this.getFileUrl(path), undefined, this.getBasePath(path))
        .getRawTpl((template?: string | Template) => {
          // A file may yield text, which is read like the metadata, or a compiled template, which
          // is used as it is. With neither, the cells keep their content.
          if (template) draw(isString(template) ? readTemplateConfig(template) : template);
        });
    }
  }

  /** Draws a value into its cell, with the template of its column. */
  getColTemplate(value: unknown, column: TemplateColumn, record: StoreRecord): void {
    const { elem } = listViewOf(this.scope);
    // The value goes into a copy, so the caller's record stays unchanged. The copy keeps
    // `REC_CURR`, by which the cell is found.
    this.renderColTemplate(elem, [column], [{ ...record, [column.COL_ID]: value }]);
  }

  renderColumns(
    template: string | Template,
    container: Element,
    column: TemplateColumn,
    rows: StoreRecord[],
    _headerData?: unknown,
    previousRows?: StoreRecord[],
  ): void {
    // Taken from the owner and not from the view's own members, so columns can be drawn before any
    // rows have been.
    const listview = listViewOf(this.scope);
    const dataStore = rowStoreOf(this.scope);
    drawColumn(template, { container, column, rows, previousRows, listview, dataStore });
  }

  private contextMenu(): unknown[] {
    const { scope, context } = this;
    // The metadata of a paging list comes first, then the context, which exists only after
    // `instantiateBindingHandlers`. With neither, templates get an empty list.
    return scope.listViewMD?.metadata?.getContextMenu() ?? context?.getContextMenuList() ?? [];
  }
}

vq.lib.listTemplateView = ListTemplateView;
