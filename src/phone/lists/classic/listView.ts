import { VQLOADMASKMANAGER } from '../../../core/masks/loadMaskManager';
import { VLCR } from '../../../core/registries/componentRegistry';
import { publish } from '../../../core/registries/publish';
import { VWEC } from '../../../core/registries/widgetEvents';
import type { Parameters } from '../../../core/server/requestConfig';
import type { RecordChange } from '../../../core/store/recordChanges';
import { Store } from '../../../core/store/store';
import type { Fields, StoreRecord } from '../../../core/store/storeRecord';
import { VRB } from '../../../core/texts/resourceBundle';
import { isEmpty, isFunction } from '../../../core/values/tests';
import { $ } from '../../../kit/document/jquery';
import { ListLoads } from '../../../kit/lists/listLoads';
import { pageSizes } from '../../../kit/lists/paging';
import type { RowCopy } from '../../../kit/lists/selection';
import type { SortDirection } from '../../../kit/lists/sorting';
import type { FirstDrawing } from '../../../kit/widgets/viewAnnouncements';
import type { WidgetOwner } from '../../../kit/widgets/widgetRequest';
import { workspaceMetadata } from '../../../metadata/holders/workspaceMetadata';
import type { Template } from '../../../workspace/templates/engine';
import type { ViewMetadata } from '../../../workspace/widgets/widgetMetadata';
import { ExportableList } from '../shared/exportableList';
import { ListGroup } from './groups/listGroup';
import { ListRenderer } from './listRenderer';
import { showChanges, type UpdateOptions } from './liveUpdates';
import { PropertySheet } from './propertySheet';

interface ListFrame extends FirstDrawing {
  dateFilters?: Parameters;
  alterReqParams?(): Parameters | undefined;
}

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

const answerPlaces = {
  root: 'response.value.ALL_RECORDS',
  totalProperty: 'response.value.TOTAL_COUNT',
  additionalData: 'response.value.ADDITIONAL_DATA',
  idProperty: 'response.value.ADDITIONAL_DATA.UNIQUE_COLUMN',
};

const renderers: Record<string, typeof ListRenderer> = {
  GROUP: ListGroup,
  PROPERTY: PropertySheet,
};

/** Shows records as a table, in groups, or as a sheet of names and values, one page at a time. */
export class ListView extends ExportableList {
  declare viewConf: WidgetOwner & { WIDGET_ID: string; showRowSelectionCheckbox?: boolean };
  declare portlet: ListFrame;
  declare parentPortlet?: ListFrame;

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
  /** Draws the rows of records that come one by one. */
  declare rowCompiledTemplate?: Template;
  declare compiledColTemplates?: Record<string, Template>;
  declare private loads: ListLoads<Store>;

  override initialize(): void {
    super.initialize();
    this.perPage = pageSizes(this.listViewMD).perPage;
    this.primaryKey = [];
    this.compactView = false;
    this.selectedData = [];
    this.modifiedData = [];
    this.loads = new ListLoads();
    this.on('destroy', () => {
      if (this.isLoading) this.hideMask();
      this.loads.end();
    });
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
    const fields = renderer.prepareParams();
    renderer.recordColumnOrder();
    this.doAjax(fields);
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.renderer.sortBy(columnId, direction);
    this.renderer.markSortedColumn();
  }

  get isLoading(): boolean {
    return this.loads.isRunning;
  }

  /** Without the flag the new records keep the layout of those on the screen. */
  doAjax(fields: Parameters, callback?: AnswerListener, compactView = this.compactView): void {
    const { portlet, parentPortlet } = this;
    this.selectedData = [];
    this.modifiedData = [];
    this.callback = callback;
    Object.assign(fields, portlet.dateFilters, parentPortlet?.alterReqParams?.call(portlet));
    this.createStore(fields, compactView);
  }

  private showMask(): void {
    const mask = $(this.elem);
    const text = VRB.getFWBundleValue('LOADING') + (this.viewMd.VIEW_DISPLAY_NM ?? '');
    VQLOADMASKMANAGER.initiateLoadMask(mask, text, mask);
  }

  private hideMask(): void {
    const mask = $(this.elem);
    VQLOADMASKMANAGER.hideLoadMask(mask, mask);
  }

  createStore(fields: Parameters, compactView: boolean): void {
    this.compactView = compactView;
    const { store: shown, renderer } = this;
    if (shown?.params.clientSorting === true) {
      const order = { sort: String(fields.sort), dir: String(fields.dir) };
      this.postload(renderer.utility.sortObj(shown, order), shown.additionalData);
      return;
    }
    // A load that takes the place of another one takes its mask, too.
    if (!this.isLoading) this.showMask();
    const store: Store = new Store({
      params: fields,
      reader: answerPlaces,
      scope: this,
      listeners: {
        load: (records: StoreRecord[], additionalData?: Fields) => {
          if (this.loads.answer(store)) this.hideMask();
          this.postload(records, additionalData);
        },
        loadfailed: () => this.keepRecords(store),
        postupdate: this.postupdate,
      },
      groupEnabled: true,
      groupingColumns: this.viewMd.FLD_GROUPING_COLUMNS,
      containerId: this.widgetId,
      dataController: true,
      id: `store-${this.widgetId}`,
      accumulate: false,
      bufferSize: fields.limit as number,
    });
    this.loads.begin(store);
    store.reload();
  }

  /** After a failure the list is as it was before the load. */
  private keepRecords(failed: Store): void {
    if (!this.loads.fail(failed)) return;
    this.store = this.loads.shown;
    this.hideMask();
    this.renderer.putBackPage();
  }

  postload(records: StoreRecord[], additionalData: Fields = {}): void {
    const total = Number(additionalData.TOTAL_NUM_RECORDS) || 0;
    const { renderer } = this;
    // The list may have become shorter since the user left this page.
    if (total > 0 && renderer.actionParams.start >= total) {
      this.refresh({ currentPage: 1 });
      return;
    }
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

  getStore(): Store | undefined {
    return this.store;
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
