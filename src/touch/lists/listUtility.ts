import { datePreferences } from '#core/dates/datePreferences';
import { requestFormat } from '#core/dates/typedDates';
import { getRandomNumber } from '#core/masks/randomNumber';
import { vq } from '#core/root';
import { isRightToLeft } from '#kit/layouts/direction';
import { type ColumnRecord, columnRecords, requestedOrder } from '#kit/lists/columnRecords';
import { pageSizes } from '#kit/lists/paging';
import { namesTemplate } from '#kit/views/templateConfig';
import type { FailedLoad } from '#kit/widgets/failedLoad';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { findListView } from './listViews';

/** The members of a list, or of another view with records, that the utility reads. */
export interface ListObject {
  md: ViewMetadata;
  widgetID: string;
  workspaceID?: string;
  appendTO: HTMLElement;
  appEvents: AppEventRegistry;
  scope?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  accumulate?: boolean;
  isLookup?: unknown;
  listListeners?: unknown;
  /** The drawing sets this before business code is told of it. */
  drawing?: unknown;
  failedLoad: FailedLoad;
  hasEnded?: boolean;
}

/** The rows of such a list come from a template, if its metadata names one. */
const hasRowTemplate = (view: ViewMetadata): boolean =>
  ['LIST', 'PAGING', 'ADVGROUP', 'CLASSIC_GRID'].includes(view.FLD_VIEW_TYPE ?? '') &&
  namesTemplate(view);

/** Prepares the metadata of a list, and builds the view that shows its records. */
export class ListUtility {
  readonly parentElem: ListObject;
  readonly config: ListObject;
  readonly listViewMD: ViewMetadata;
  readonly widgetID: string;
  readonly workspaceID?: string;
  readonly listListeners: unknown;
  readonly isLookup: unknown;
  readonly scope: unknown;
  readonly extraParamsHandler: unknown;
  readonly extraParams: unknown;
  readonly accumulate: boolean;
  readonly appEventRegistry: AppEventRegistry;
  readonly appEvtRegistry: AppEventRegistry;
  readonly itemID = '';
  readonly serverDateFormat = requestFormat;
  readonly sortCols: { sort?: string; dir?: string } = {};
  id = '';
  /** All element ids of the list begin with this. */
  parentId = '';
  outDateFormat = '';
  columnArray: ColumnRecord[] = [];
  parsedNoOfRecs?: string;
  perPage = 0;
  rtlTableDirection: 'rtl' | 'ltr' = 'ltr';
  /** The store with the records on the screen. */
  store?: unknown;

  constructor({ listObj }: { listObj: ListObject }) {
    this.parentElem = listObj;
    this.config = listObj;
    this.listViewMD = listObj.md;
    this.widgetID = listObj.widgetID;
    this.workspaceID = listObj.workspaceID;
    this.listListeners = listObj.listListeners;
    this.isLookup = listObj.isLookup;
    this.scope = listObj.scope;
    this.extraParamsHandler = listObj.extraParamsHandler;
    this.extraParams = listObj.extraParams;
    this.accumulate = listObj.accumulate ?? false;
    this.appEventRegistry = listObj.appEvents;
    this.appEvtRegistry = listObj.appEvents;
    this.massageListMD();
    this.getItem();
  }

  get columnTitles(): Column[] {
    return this.listViewMD.FLD_COLUMN_LIST || [];
  }

  /** The records on the screen. */
  get controlBusinessData(): object[] {
    return (this.config.drawing as { listData?: object[] } | undefined)?.listData ?? [];
  }

  get listStore(): object[] {
    return this.controlBusinessData;
  }

  getItem(): void {
    const { FLD_VIEW_TYPE } = this.listViewMD;
    if (!hasRowTemplate(this.listViewMD)) {
      this.build(FLD_VIEW_TYPE);
      return;
    }
    WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('TEMPLATE_VIEW'), () => {
      if (!this.config.hasEnded) this.build('TEMPLATE');
    });
  }

  private build(type?: ViewType): void {
    const { listViewMD: listMD, config } = this;
    // A script may register its own kind of list for a view type that only its server knows.
    const ListView = findListView(type) ?? findListView('LIST');
    const isLookup = this.isLookup === true || this.isLookup === 'Y';
    if (ListView) new ListView({ utilityScope: this, parent: config.appendTO, isLookup, listMD });
  }

  getSortable(): { sort?: string; dir?: string } {
    return Object.assign(this.sortCols, requestedOrder(this.listViewMD));
  }

  massageListMD(): void {
    const { VIEW_ID = '', FLD_RECORDS_PER_PAGE } = this.listViewMD;
    this.id = VIEW_ID;
    this.parentId = `${getRandomNumber()}_${VIEW_ID}`;
    this.outDateFormat = datePreferences.getDateFormat();
    this.parsedNoOfRecs = FLD_RECORDS_PER_PAGE;
    const preferredSize = systemPreferences.getDefaultPagesizeForMobile();
    // In this binding the first page is as long as the others.
    this.perPage = pageSizes({ FLD_RECORDS_PER_PAGE }, preferredSize).perPage;
    this.rtlTableDirection = isRightToLeft() ? 'rtl' : 'ltr';
    this.massageTableHeaderMD();
  }

  massageTableHeaderMD(): void {
    this.columnArray = columnRecords(this.listViewMD);
  }
}
