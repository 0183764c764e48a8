import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListAnswer } from '#core/store/listAnswer';
import { toListValue } from '#core/store/listAnswer';
import type { RecordChange } from '#core/store/recordChanges';
import type { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isEmpty, isFunction } from '#core/values/kinds';
import { listPage } from '#kit/lists/model/listModel';
import { isPastEnd } from '#kit/lists/paging';
import type { RowCopy } from '#kit/lists/selection';
import type { SortDirection } from '#kit/lists/sorting';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { Template } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { classicListTypes } from '#workspace/widgets/viewTypes';
import { ExportableList } from '../shared/exportableList';
import { showSort } from '../shared/sortIcons';
import type { ListRenderer } from './listRenderer';
import './listRenderer';
import { showChanges, type UpdateOptions } from './liveUpdates';

/** The renderer and business code get the server's answer in this form. */
export interface TableAnswer {
  md: ListAnswer<StoreRecord>;
  primaryKey: string[];
  compactView?: boolean;
}

interface PageChoice {
  currentPage?: number | string;
}

type AnswerListener = (this: ListView, answer: TableAnswer) => void;

/** Shows records as a table, in groups, or as a list of names and values, one page at a time. */
export class ListView extends ExportableList {
  declare viewConf: WidgetApp & { showRowSelectionCheckbox?: boolean };

  declare perPage: number;
  declare renderer: ListRenderer;

  declare primaryKey: string[];
  callback?: AnswerListener;
  /** True if each record is shown as a card, because a table does not fit. */
  declare compactView: boolean;
  /** Holds copies of the rows, or a single copy if only one row can be selected. */
  declare selectedData: unknown;
  declare modifiedData: RowCopy[];
  /** Business code that loads further pages into the store sets this, so that the earlier ones stay. */
  accumulate?: boolean;
  compiledColTemplates?: Record<string, Template>;
  declare private Renderer: typeof ListRenderer;

  override initialize(): void {
    super.initialize();
    this.perPage = this.settings.perPage;
    this.primaryKey = [];
    this.compactView = false;
    this.selectedData = [];
    this.modifiedData = [];
    // Scripts may have put a class of their own in its place.
    this.Renderer = vq.lib.listRenderer;
  }

  get listViewMD(): ViewMetadata {
    return this.viewMd;
  }

  get workspaceID(): string | null {
    return workspaceMetadata.getCurrentWorkspaceId();
  }

  protected override start(): void {
    const { viewType, groupingColumns } = this.settings;
    if (viewType === 'GROUP' && groupingColumns.length > 0) this.startGrouped();
    else this.renderListView();
  }

  /** The code for groups is loaded with the first list that has them. */
  private startGrouped(): void {
    import('./groups/listGroup').then(
      this.whileAlive(({ ListGroup }) => {
        this.Renderer = ListGroup;
        this.renderListView();
      }),
      (error) => {
        LOGGER.error('The groups of a list could not be loaded', error);
        this.failedLoad.tell();
      },
    );
  }

  renderListView(): void {
    this.renderer = new this.Renderer({ scope: this });
    this.model = this.renderer.model;
    if (this.firstLoad) this.firstLoad();
    else this.refresh();
  }

  /** Loads the first page, unless the argument names another one. */
  refresh(choice?: PageChoice): void {
    if (choice) this.whenStarted(() => this.doAjax(this.requestFor(choice)));
    else if (this.model) this.doAjax(this.requestFor({}));
    else if (this.failedLoad.isTold) this.start();
  }

  /** Shows another order or page. A list that sorts its own records needs no request for that. */
  rearrange(choice: PageChoice = {}): void {
    const fields = this.requestFor(choice);
    const shown = this.getStore();
    if (shown?.params.clientSorting !== true) {
      this.doAjax(fields);
      return;
    }
    this.callback = undefined;
    const order = { sort: String(fields.sort), dir: String(fields.dir) };
    this.postload(this.renderer.utility.sortObj(shown, order), shown.additionalData);
  }

  private requestFor({ currentPage }: PageChoice): RequestParams {
    const { renderer } = this;
    if (!isEmpty(currentPage)) renderer.paging.keepPage(Number(currentPage));
    return renderer.prepareParams();
  }

  turnTo(page: number): boolean {
    return this.renderer.showPage(page);
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.whenStarted(() => {
      this.renderer.sortBy(columnId, direction);
      this.markSortedColumn();
    });
  }

  get isLoading(): boolean {
    return this.model?.isRunning ?? false;
  }

  protected override recordOf(rowIndex: string): StoreRecord | undefined {
    return this.renderer.eventHandler.getRow(rowIndex);
  }

  private markSortedColumn(): void {
    showSort(this.elem, this.model.paging);
  }

  /** Without the flag, the new records are drawn in the current layout. */
  doAjax(fields: RequestParams, callback?: AnswerListener, compactView = this.compactView): void {
    this.callback = callback;
    this.createStore(fields, compactView);
  }

  createStore(fields: RequestParams, compactView: boolean): void {
    this.compactView = compactView;
    this.model.load(fields, {
      answered: ({ records, additionalData }) => this.postload(records, additionalData),
      failed: () => {
        this.renderer.paging.putBack();
        this.markSortedColumn();
      },
    });
  }

  postload(records: StoreRecord[], given?: Fields): void {
    const page = listPage(records, given);
    const { renderer } = this;
    if (isPastEnd(this.model.paging, page.total)) {
      this.refresh({ currentPage: 1 });
      return;
    }
    // The selection is cleared only now, because it would stay on the screen after a failed
    // request.
    this.selectedData = [];
    this.modifiedData = [];
    const { primaryKey } = page.additionalData;
    this.primaryKey = isEmpty(primaryKey) ? [] : (primaryKey as string[]);
    const value = toListValue(page, page.total);
    const answer: TableAnswer = {
      md: { response: { value } },
      compactView: this.compactView,
      primaryKey: this.primaryKey,
    };
    if (isFunction(this.callback)) this.callback.call(this, answer);
    this.writtenMarkup.follow(value, () =>
      this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, this.listViewMD),
    );
    renderer.initalizeRenderer(answer);
  }

  postupdate(changes: RecordChange[], _additionalData?: Fields, options?: UpdateOptions): void {
    showChanges(this, changes, options);
  }

  updateModifiedData(row: RowCopy, columnId: string): true {
    const known = this.modifiedData.find(({ rowIndex }) => rowIndex === row.rowIndex);
    if (known) known[columnId] = row[columnId];
    else this.modifiedData.push(row);
    return true;
  }

  getPerPage(): number {
    return this.perPage;
  }

  /** Returns the store of the records on the screen, also while others are loading. */
  getStore(): Store | undefined {
    return this.model?.shownStore;
  }

  getSelectedData(): unknown {
    return this.selectedData;
  }

  getModifiedData(): RowCopy[] {
    return this.modifiedData;
  }
}

for (const VIEW_TYPE of classicListTypes) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, ListView);
}
publish('vq.view.listView', ListView);
