import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, readListAnswer } from '#core/store/listAnswer';
import { StoreReader } from '#core/store/storeReader';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { rangeFurtherUp } from '#kit/lists/movedRecords';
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

/** A field of the records. */
export interface RecordField {
  name: string;
  type?: string;
  /** The direction of the first click on the header. */
  direction?: SortDirection;
}

export interface GridStoreSettings extends StoreSettings {
  /** The fields by which the list can be sorted. */
  recordType?: RecordField[];
  bufferSize?: number;
  autoLoad?: boolean;
  groupField?: string | false;
  groupOnSort?: boolean;
}

/**
 * Holds the records of a list on the desktop, which are loaded in pages and sorted by the server. Business code may
 * answer a load with records of its own, in place of the server or in addition to it.
 */
export class GridStore extends Store {
  /** Fields of each request. Other code adds filters and the currency. */
  declare baseParams: RequestParams;
  declare recordType: RecordField[];
  /** The size of a page. */
  declare bufferSize: number;
  groupField?: string | false;
  /** If true, the rows are grouped by the column that sorts them. */
  groupOnSort?: boolean;
  /** True if business code has answered the load, so that no request is sent. */
  declare cancelLoad: boolean;
  /** The number of records that have been loaded as pages, without those of business code. */
  declare pagedCount: number;
  /** The number of records that the server has in all, also without those of business code. */
  declare pagedTotal: number;
  /** The newest load, the user's choice at that time, and the load that was running when it began. */
  declare private asked: { options: PreparedLoad; choice?: string; earlier?: AbortController };
  /** The user's choice for the records on show. */
  private shownChoice?: string;
  private merging?: MergeSet;
  declare uniqueColumn: string;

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
      // With a reader of its own, a list of business code may get other answers.
      ...(!settings.reader && { mustHave: 'response' }),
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

  /** True if the user has chosen other filters, groups, a currency or an order, but the server has not answered. */
  get isOutdated(): boolean {
    return this.pagedCount > 0 && this.shownChoice !== this.choice;
  }

  /** Loads the next page. If the records held are outdated, it loads the first one. */
  loadNextPage(): boolean {
    if (this.isOutdated) return this.load();
    const { pagedCount: start, bufferSize: limit } = this;
    return this.load({ params: { start, limit }, add: true });
  }

  override sort(field?: string, direction?: SortDirection): void {
    if (field && this.remoteSort) this.singleSort(field, direction);
    else super.sort(field, direction);
  }

  /** Sorts by a field. Without a direction, each further call reverses the order. */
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
    // After a failure the rows keep their order, so the next pages must be requested in it, too.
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

  /** Answers the newest load with records of business code. */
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
      // Only a request from before this load is aborted. If this load has sent one already, its answer still counts.
      if (this.loading === earlier) this.stopLoading();
      this.loadRecords(read, options);
      return;
    }
    this.endMerge();
    const { WIDGET_ID } = options.params;
    this.merging = { records: read.records, uniqueColumn, syncMode, WIDGET_ID };
    // Code of other widgets may read the records there.
    StoreReader(this.merging);
    if (syncMode) VQLOADMASKMANAGER.initiateLoadMask(this.merging, frameworkText('LOADING_MSG'));
    // The server has already answered.
    if (!this.isLoading) this.loadRecords({ records: [], total: this.pagedTotal }, { add: true });
  }

  protected override execute(options: PreparedLoad): boolean {
    const isSent = super.execute(options);
    // Set again, since listeners may have changed the fields.
    this.asked.choice = this.choice;
    if (!isSent && !this.isLoading) this.endMerge();
    return isSent;
  }

  /**
   * Returns the function with which business code answers a load. It does nothing if another load has begun since.
   */
  protected override answerFor(options: PreparedLoad): (answer: LocalAnswer) => void {
    this.asked = { options, earlier: this.loading };
    this.cancelLoad = false;
    return (answer) => {
      if (this.asked.options === options && !this.hasEnded) this.beforeLoadCallBack(answer);
    };
  }

  protected override loadRecords(read: ReadRecords, options: LoadOptions): void {
    const { merging } = this;
    const start = options.add ? Number(options.params?.start ?? this.pagedCount) : 0;
    const limit = Number(options.params?.limit);
    const total = { before: this.pagedTotal, now: read.total };
    const range = options.add && limit && rangeFurtherUp({ start, limit }, total);
    if (range) {
      // Those that are there already don't join the rows twice.
      this.pagedTotal = read.total;
      this.load({ ...options, params: { ...range } });
      return;
    }
    const held = options.add ? this.queryBy(() => true).map(({ data }) => data) : [];
    this.pagedCount = start + read.records.length;
    this.pagedTotal = Math.max(read.total, this.pagedCount);
    if (!options.add) this.shownChoice = this.asked.choice ?? this.choice;
    this.endMerge();
    super.loadRecords(merging ? this.merge(read, merging, held) : read, options);
  }

  /** Adds the records of business code to those of the server. */
  protected merge(read: ReadRecords, merging: MergeSet, held: unknown[]): ReadRecords {
    return mergeRecords(read, merging, held);
  }

  /** Replaces or adds records of business code. After these the server has no further page. */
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

  /** Describes the records that the user has chosen, and their order. */
  private get choice(): string {
    const fields = Object.entries(this.baseParams).filter(([name]) => chosenFields.test(name));
    return JSON.stringify([this.sortInfo, fields.sort()]);
  }

  /** Reads the records of an answer, in which most servers name the field that tells them apart. */
  protected override readAll(entries: unknown[]): Row[] {
    const { UNIQUE_COLUMN } = readListAnswer(this.reader.lastAnswer).additionalData;
    this.uniqueColumn = String(UNIQUE_COLUMN);
    return super.readAll(entries);
  }

  override keyOf(record: unknown): string | number | undefined {
    const own = super.keyOf(record) ?? (record as Fields)[this.uniqueColumn];
    return isEmpty(own) ? undefined : (own as string | number);
  }

  private endMerge(): void {
    if (this.merging?.syncMode) VQLOADMASKMANAGER.hideLoadMask(this.merging);
    this.merging = undefined;
  }
}

publish('varnel.grid.Store', GridStore);
