import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { RecordChange } from '#core/store/recordChanges';
import type { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isEmpty, isFunction } from '#core/values/kinds';
import { pageSizes } from '#kit/lists/paging';
import type { RowCopy } from '#kit/lists/selection';
import type { SortDirection } from '#kit/lists/sorting';
import type { FirstDrawing } from '#kit/views/viewAnnouncements';
import type { WidgetOwner } from '#kit/widgets/widgetRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Template } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/widgetMetadata';
import { ExportableList } from '../shared/exportableList';
import { ListLoader } from '../shared/listLoader';
import { ListGroup } from './groups/listGroup';
import { ListRenderer } from './listRenderer';
import { showChanges, type UpdateOptions } from './liveUpdates';
import { PropertySheet } from './propertySheet';

/** What the server has answered, as the renderer and business code get it. */
export interface ListAnswer {
  md: {
    response: {
      value: { ALL_RECORDS: StoreRecord[]; ADDITIONAL_DATA: Fields; TOTAL_COUNT: unknown };
    };
  };
  primaryKey: string[];
  compactView?: boolean;
}

type AnswerListener = (this: ListView, answer: ListAnswer) => void;

const renderers: Record<string, typeof ListRenderer> = {
  GROUP: ListGroup,
  PROPERTY: PropertySheet,
};

/** Shows records as a table, in groups, or as a sheet of names and values, one page at a time. */
export class ListView extends ExportableList {
  declare viewConf: WidgetOwner & { WIDGET_ID: string; showRowSelectionCheckbox?: boolean };
  declare portlet: FirstDrawing & { dateFilters?: RequestParams };

  declare perPage: number;
  declare renderer: ListRenderer;
  declare store?: Store;
  declare primaryKey: string[];
  declare callback?: AnswerListener;
  /** Whether each record is a card of its own, for lack of room. */
  declare compactView: boolean;
  /** Row copies, or one of them where only one row can be selected. */
  declare selectedData: unknown;
  declare modifiedData: RowCopy[];
  declare compiledColTemplates?: Record<string, Template>;
  declare private loader: ListLoader;

  override initialize(): void {
    super.initialize();
    this.perPage = pageSizes(this.listViewMD).perPage;
    this.primaryKey = [];
    this.compactView = false;
    this.selectedData = [];
    this.modifiedData = [];
    this.loader = new ListLoader(this, { postupdate: this.postupdate });
    this.on('destroy', () => this.loader.end());
  }

  get widgetID(): string {
    return this.widgetId;
  }

  get listViewMD(): ViewMetadata {
    return this.viewMd;
  }

  get workspaceID(): string | null {
    return workspaceMetadata.getCurrentWorkspaceId();
  }

  protected override start(): void {
    this.renderListView();
  }

  renderListView(): void {
    const Renderer = renderers[this.viewMd.FLD_VIEW_TYPE ?? ''] ?? ListRenderer;
    const renderer = new Renderer({ scope: this });
    this.renderer = renderer;
    this.on('destroy', () => renderer.end());
    this.refresh();
  }

  /** Loads the first page, unless the configuration names another one. */
  refresh({ currentPage }: { currentPage?: number | string } = {}): void {
    const { renderer } = this;
    if (!isEmpty(currentPage)) renderer.keepPage(Number(currentPage));
    this.doAjax(renderer.prepareParams());
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.renderer.sortBy(columnId, direction);
    this.renderer.markSortedColumn();
  }

  get isLoading(): boolean {
    return this.loader.isRunning;
  }

  /** Without the flag the new records keep the layout of those on the screen. */
  doAjax(fields: RequestParams, callback?: AnswerListener, compactView = this.compactView): void {
    this.callback = callback;
    this.createStore(fields, compactView);
  }

  createStore(fields: RequestParams, compactView: boolean): void {
    this.compactView = compactView;
    const { renderer } = this;
    const shown = this.getStore();
    if (shown?.params.clientSorting === true) {
      const order = { sort: String(fields.sort), dir: String(fields.dir) };
      this.postload(renderer.utility.sortObj(shown, order), shown.additionalData);
      return;
    }
    this.loader.load(fields, {
      answered: (records, additionalData) => this.postload(records, additionalData),
      failed: () => {
        renderer.putBackPage();
        renderer.markSortedColumn();
      },
    });
  }

  postload(records: StoreRecord[], additionalData: Fields = {}): void {
    const total = Number(additionalData.TOTAL_NUM_RECORDS) || 0;
    const { renderer } = this;
    // The list may have become shorter since the user left this page.
    if (total > 0 && renderer.actionParams.start >= total) {
      this.refresh({ currentPage: 1 });
      return;
    }
    // Not earlier: after a failure the rows on the screen still are selected.
    this.selectedData = [];
    this.modifiedData = [];
    const { primaryKey } = additionalData;
    this.primaryKey = isEmpty(primaryKey) ? [] : (primaryKey as string[]);
    const value = { ALL_RECORDS: records, ADDITIONAL_DATA: additionalData, TOTAL_COUNT: total };
    const answer: ListAnswer = {
      md: { response: { value } },
      compactView: this.compactView,
      primaryKey: this.primaryKey,
    };
    if (isFunction(this.callback)) this.callback.call(this, answer);
    this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, this.listViewMD);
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

  /** The records on the screen, also while others are on their way. */
  getStore(): Store | undefined {
    return this.loader.shown;
  }

  getSelectedData(): unknown {
    return this.selectedData;
  }

  getModifiedData(): RowCopy[] {
    return this.modifiedData;
  }
}

for (const VIEW_TYPE of ['GROUP', 'CLASSIC_GRID', 'PROPERTY']) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, ListView);
}
publish('vq.view.listView', ListView);
