import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, readListAnswer } from '#core/store/listAnswer';
import { StoreReader } from '#core/store/storeReader';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { oppositeDirection, type SortDirection } from '#kit/lists/sorting';
import type { ReadRecords } from '../../../toolkit/data/reader';
import type { Row } from '../../../toolkit/data/row';
import {
  type LoadOptions,
  type PreparedLoad,
  Store,
  type StoreSettings,
} from '../../../toolkit/data/store';
import { type LocalAnswer, type MergeSet, mergeRecords } from './localAnswer';

const chosenFields = /FILTER|^(CURRENCY_CD|GROUPS)$/;

/** Describes a field of the records. */
export interface RecordField {
  name: string;
  type?: string;
  /** The first click on the header sorts this way. */
  direction?: SortDirection;
}

export interface GridStoreSettings extends StoreSettings {
  /** Only these fields can be sorted. */
  recordType?: RecordField[];
  bufferSize?: number;
  autoLoad?: boolean;
  groupField?: string | false;
  groupOnSort?: boolean;
}

/**
 * Holds the records of a list at the desk, which come page by page and are sorted by the server. Business code
 * may answer a load from what it has, in place of the server or beside it.
 */
export class GridStore extends Store {
  /** These go with each request. Others put filters and the currency here. */
  declare baseParams: RequestParams;
  declare recordType: RecordField[];
  /** Is the size of a page. */
  declare bufferSize: number;
  declare groupField?: string | false;
  /** The rows are grouped by the column that sorts them. */
  declare groupOnSort?: boolean;
  /** Business code has answered the load, so the server isn't asked. */
  declare cancelLoad: boolean;
  /** Counts the records that have come as pages, without those that business code has added to them. */
  declare pagedCount: number;
  /** Counts the records that the server has in all, likewise. */
  declare pagedTotal: number;
  /** Is the newest load, what the user had chosen by then, and the load that ran when it began. */
  declare private asked: { options: PreparedLoad; choice?: string; earlier?: AbortController };
  /** Is what the user had chosen when he got the records. */
  declare private shownChoice?: string;
  declare private merging?: MergeSet;
  /** Tells the records of the last answer apart. */
  declare private uniqueColumn: string;

  constructor(settings?: GridStoreSettings) {
    super(settings);
  }

  override construct(settings: GridStoreSettings = {}): void {
    const { root, totalProperty } = listPaths;
    super.construct({
      baseParams: {},
      recordType: [],
      bufferSize: 45,
      remoteSort: true,
      reader: { root, totalProperty, idProperty: 'id' },
      ...settings,
    } as StoreSettings);
    this.cancelLoad = false;
    this.endPages();
    this.asked = { options: { params: {} } };
    this.own(() => this.endMerge());
    this.on('loadexception', () => this.endMerge());
    if (settings.autoLoad) this.later(0, () => this.load());
  }

  override load(options: LoadOptions = {}): boolean {
    const { sortInfo, groupField, remoteSort } = this;
    if (!sortInfo || !remoteSort) return super.load(options);
    const { field: sort, direction: dir } = sortInfo;
    const order = { sort, dir, ...(groupField && { groupField }) };
    return super.load({ ...options, params: { ...options.params, ...order } });
  }

  /** The user has chosen other filters, groups, a currency or an order, but the server has failed to answer. */
  get isOutdated(): boolean {
    return this.pagedCount > 0 && this.shownChoice !== this.choice;
  }

  /** Asks for the page that follows the records held. Only the first one can follow records that are outdated. */
  loadNextPage(): boolean {
    if (this.isOutdated) return this.load();
    const { pagedCount: start, bufferSize: limit } = this;
    return this.load({ params: { start, limit }, add: true });
  }

  override sort(field?: string, direction?: SortDirection): void {
    if (field && this.remoteSort) this.singleSort(field, direction);
    else super.sort(field, direction);
  }

  /** Sorts by a field. Without a direction, each further call turns the order round. */
  singleSort(field: string, direction?: SortDirection): boolean {
    const { sortInfo, lastOptions } = this;
    const known = this.recordType.find(({ name }) => name === field);
    if (!known) return false;
    const isSorted = sortInfo?.field === field;
    const next = isSorted ? oppositeDirection(sortInfo.direction) : (known.direction ?? 'ASC');
    const wanted = { field, direction: direction ?? next };
    this.sortInfo = wanted;
    if (!this.remoteSort) {
      super.sort();
      return true;
    }
    const { limit } = lastOptions?.params ?? {};
    // The rows keep their order then, and further pages have to follow in it.
    const goBack = () => {
      if (this.sortInfo === wanted) this.sortInfo = sortInfo;
    };
    const isStarted = this.load({
      params: { start: 0, ...(limit !== undefined && { limit }) },
      callback: (_rows, _options, isLoaded) => {
        if (!isLoaded) goBack();
      },
    });
    if (!isStarted && !this.cancelLoad) goBack();
    return true;
  }

  override getGroupState(): string | undefined {
    const { groupField, groupOnSort, sortInfo } = this;
    if (groupOnSort && groupField !== false) return sortInfo?.field;
    return groupField || undefined;
  }

  /** Takes what business code has ready for the newest load. */
  beforeLoadCallBack({ response }: LocalAnswer): void {
    if (!response) {
      LOGGER.error('Business code has answered the load of a list without a "response".');
      return;
    }
    const { value = {}, cancelLoad, dataMerge, syncMode, uniqueColumn } = response;
    const { options, earlier } = this.asked;
    this.cancelLoad = Boolean(cancelLoad);
    if (!cancelLoad && !dataMerge) return;
    const read = this.reader.read({ response: { value } }) ?? { records: [], total: 0 };
    if (cancelLoad) {
      // The request of this load may be on its way by now, and its answer still counts.
      if (this.loading === earlier) this.stopLoading();
      this.loadRecords(read, options);
      return;
    }
    this.endMerge();
    const { WIDGET_ID } = options.params;
    this.merging = { records: read.records, uniqueColumn, syncMode, WIDGET_ID };
    // Code of other widgets may read it there.
    StoreReader(this.merging);
    if (syncMode) VQLOADMASKMANAGER.initiateLoadMask(this.merging, frameworkText('LOADING_MSG'));
    // The server's records are there already.
    if (!this.isLoading) this.loadRecords({ records: [], total: this.pagedTotal }, { add: true });
  }

  protected override execute(options: PreparedLoad): boolean {
    const isSent = super.execute(options);
    // Listeners may have changed it.
    this.asked.choice = this.choice;
    if (!isSent && !this.isLoading) this.endMerge();
    return isSent;
  }

  /** A handler may answer later, when another load has begun. */
  protected override answerFor(options: PreparedLoad): (answer: LocalAnswer) => void {
    this.asked = { options, earlier: this.loading };
    this.cancelLoad = false;
    return (answer) => {
      if (this.asked.options === options && !this.hasEnded) this.beforeLoadCallBack(answer);
    };
  }

  protected override loadRecords(read: ReadRecords, options: LoadOptions): void {
    const { merging } = this;
    const held = options.add ? this.queryBy(() => true).map(({ data }) => data) : [];
    this.pagedCount = (options.add ? this.pagedCount : 0) + read.records.length;
    this.pagedTotal = Math.max(read.total, this.pagedCount);
    if (!options.add) this.shownChoice = this.asked.choice ?? this.choice;
    this.endMerge();
    super.loadRecords(merging ? this.merge(read, merging, held) : read, options);
  }

  /** Adds the records of business code to those of the server. */
  protected merge(read: ReadRecords, merging: MergeSet, held: unknown[]): ReadRecords {
    return mergeRecords(read, merging, held);
  }

  /** No page of the server follows the records of business code. */
  override loadData(data: unknown[], add = false): void {
    if (!add) this.endPages();
    super.loadData(data, add);
  }

  override removeAll(): void {
    this.endPages();
    super.removeAll();
  }

  private endPages(): void {
    this.pagedCount = 0;
    this.pagedTotal = 0;
  }

  /** Says which records the user wants, and in which order. */
  private get choice(): string {
    const fields = Object.entries(this.baseParams).filter(([name]) => chosenFields.test(name));
    return JSON.stringify([this.sortInfo, fields.sort()]);
  }

  /** Most servers name the field that tells their records apart. */
  protected override readAll(entries: unknown[]): Row[] {
    const { UNIQUE_COLUMN } = readListAnswer(this.reader.lastAnswer).additionalData;
    this.uniqueColumn = String(UNIQUE_COLUMN);
    return super.readAll(entries);
  }

  protected override idOf(record: unknown, place: number): string | number | undefined {
    const own = super.idOf(record, place) ?? (record as Fields)[this.uniqueColumn];
    return isEmpty(own) ? undefined : (own as string | number);
  }

  private endMerge(): void {
    if (this.merging?.syncMode) VQLOADMASKMANAGER.hideLoadMask(this.merging);
    this.merging = undefined;
  }
}

publish('varnel.grid.Store', GridStore);
