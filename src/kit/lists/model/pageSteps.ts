import type { RequestParams } from '#core/server/requestConfig';
import type { ColumnFilter } from '../filters/filterObject';
import { slotsIn } from '../filters/filterSlots';
import { rangeFurtherUp } from '../movedRecords';
import type { ActionParams } from '../paging';
import { isPastEnd, pageNumbers, pageRange, pageSizes, positive, withParam } from '../paging';
import { withoutMerged, withoutRepeated } from '../repeatedRecords';
import type { SortDirection, SortOrder } from '../sorting';
import { sortedBy, unsorted } from '../sorting';
import type { ListMetadataMassage } from './listMetadata';
import type { ListModel, ListPage } from './listModel';

/** What to request next, and which page and order the list has after the answer. */
interface Step {
  asked: ActionParams;
  reached: ActionParams;
  /** The step leads to another page of the same records. */
  isFurther?: boolean;
  /** The number of records on the screen that stay above the new ones, if the list grows. */
  kept?: number;
  /** The step asks again for so many records, which may have moved up. */
  moved?: number;
  /** Replaces the page, if the step asks for the records of a group. */
  group?: RequestParams;
}

interface Wishes {
  /** The fields that a caller of the list has added to all later requests. */
  fields: RequestParams;
  /**
   * The caller's `limit` is the size of all pages, so that no record is missing or repeated between
   * them.
   */
  pageSize?: number;
  /** Business code may set an order in the request, until the user or a caller has chosen one. */
  isOrderChosen: boolean;
}

/** The records of an answer, and the number of those on the screen that stay above them. */
interface NewRecords extends ListPage {
  kept: number;
}

interface BegunStep extends Step {
  wishes: Wishes;
}

const orderIn = ({ colID, sortDir, sortClass }: SortOrder): SortOrder => ({
  colID,
  sortDir,
  sortClass,
});

/**
 * Turns the pages of a paging list, and builds its requests. A change takes effect with the next
 * load, and the page and the order of the list change only when the answer arrives. Scripts call and
 * override the operations for requests and filters.
 */
export class PageSteps {
  /** Every request has these fields. Business code may change them. */
  initialParams: RequestParams = {};
  /** The next load takes this step. */
  private next?: Step;
  private wishes: Wishes = { fields: {}, isOrderChosen: false };
  /** The records on the screen were loaded with these, so the next page must be too. */
  private shownWishes?: Wishes;
  /** The step of the latest load, unless that has failed. */
  private latest?: BegunStep;
  /** The server's number of records in its last answer. */
  private total = 0;

  constructor(
    private readonly model: ListModel,
    readonly md?: ListMetadataMassage,
  ) {}

  get listview(): ListModel['list'] {
    return this.model.list;
  }

  get actionParams(): ActionParams {
    return this.next?.asked ?? this.latest?.reached ?? this.model.paging;
  }

  // Requests

  /** Returns to the first page, in the same order. */
  readyParams(): void {
    const { model } = this;
    const { start, limit, colID: sort, sortDir: dir } = model.firstPage(model.defaultOrder);
    this.initialParams = model.initialRequest({
      start,
      limit,
      sort,
      dir,
      ...(this.isGrouped && { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '' }),
    });
    this.restart();
  }

  /** The fields replace those of an earlier caller, and an order that the user has chosen. */
  setParams({ sort, dir, limit, ...fields }: RequestParams = {}): void {
    const pageSize = positive(limit) || undefined;
    this.wishes = { fields, pageSize, isOrderChosen: Boolean(sort) };
    const direction = dir === 'DESC' ? 'DESC' : 'ASC';
    const order = sort ? sortedBy(String(sort), direction) : this.model.defaultOrder;
    this.aim({ ...this.actionParams, ...order, ...(pageSize && { limit: pageSize }) });
  }

  /** Returns a new request. Business code sees the fields of the first page, whichever is asked for. */
  getParams(): RequestParams {
    const { model, next, actionParams, initialParams } = this;
    const { fields, isOrderChosen } = this.wishes;
    const { colID: sort, sortDir: dir } = actionParams;
    const order = isOrderChosen ? { sort, dir } : undefined;
    const request = model.request(initialParams, (given) =>
      Object.assign(given, fields, actionParams, order),
    );
    return Object.assign(request, model.dates(next?.isFurther), next?.group);
  }

  /** Returns the first page without an order. */
  setDefaultAddParams(): ActionParams {
    return this.model.firstPage(unsorted);
  }

  setDefaultActionParams(): void {
    this.restart(this.model.defaultOrder);
  }

  /**
   * Changes the page or the order of the next load. While one is running, the change belongs to the
   * page that it leads to. Other keys are ignored.
   */
  updateAddParams(key: string, value: unknown): void {
    const { actionParams: old, latest } = this;
    if (!Object.hasOwn(old, key)) return;
    const changed = withParam(old, key, value);
    if (latest && !this.next && this.model.isRunning) latest.reached = changed;
    else this.aim(changed);
  }

  // Filters. The user sees those that code sets, and can remove them.

  get primaryfilterParams(): RequestParams {
    return this.isGrouped ? {} : this.model.filters.mergeFilterParams();
  }

  set primaryfilterParams(fields: RequestParams) {
    if (!this.isGrouped) this.setFilters(fields);
  }

  get groupfilterParams(): RequestParams {
    return this.isGrouped ? this.model.filters.mergeFilterParams() : {};
  }

  set groupfilterParams(fields: RequestParams) {
    if (this.isGrouped) this.setFilters(fields);
  }

  getGroupFilterParams(): RequestParams {
    return this.groupfilterParams;
  }

  setGroupFilterParams(fields: RequestParams): void {
    this.groupfilterParams = fields;
  }

  clearFilterParams(): void {
    this.model.filters.removeAllFilters();
  }

  private get isGrouped(): boolean {
    return this.model.settings.viewType === 'ADVGROUP';
  }

  /** Code may set several on one column, such as a smallest and a largest amount. */
  private setFilters(fields: RequestParams): void {
    const filters = slotsIn(fields) as unknown as ColumnFilter[];
    this.model.filters.filtersAll = filters.map((filter) => ({ [filter._FIELD]: filter }));
  }

  // Steps

  restart(order: SortOrder = this.actionParams): void {
    const { pageSize } = this.wishes;
    const first = this.setDefaultAddParams();
    this.aim({ ...first, ...orderIn(order), ...(pageSize && { limit: pageSize }) });
  }

  /** The request still names the page that the user leaves. */
  turnTo(page: number): void {
    const { settings, records } = this.model;
    const asked = { ...this.actionParams, ...pageRange(page, settings) };
    const reached = { ...asked, ...pageNumbers(page) };
    const kept = settings.viewType === 'PAGING' ? records.length : undefined;
    this.next = { asked, reached, isFurther: true, kept };
  }

  /**
   * A list that grows starts again from the first page. One that shows a single page stays there.
   */
  sortBy(columnId: string, direction: SortDirection): void {
    const order = sortedBy(columnId, direction);
    this.wishes = { ...this.wishes, isOrderChosen: true };
    if (this.model.settings.viewType === 'LIST') this.aim({ ...this.actionParams, ...order });
    else this.restart(order);
  }

  openGroup(groupFilters: string): void {
    const { paging } = this.model;
    const group = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: groupFilters, start: 0, limit: '' };
    this.next = { asked: paging, reached: paging, isFurther: true, group };
  }

  private aim(asked: ActionParams): void {
    this.next = { asked, reached: asked };
  }

  // Loads

  /** Takes the step that has been prepared. Without one, the list asks for the same page again. */
  begin(): Step {
    const { next, wishes, actionParams } = this;
    this.latest = { ...(next ?? { asked: actionParams, reached: actionParams }), wishes };
    this.next = undefined;
    return this.latest;
  }

  fail(): void {
    this.wishes = this.shownWishes ?? this.wishes;
    this.latest = undefined;
  }

  /**
   * Returns the records that the latest answer adds to the list. Returns nothing if the list has to
   * load once more: others may add or remove records while it grows. If some are missing, those that
   * follow have moved up, so the list asks again from further up.
   */
  take(given: ListPage): NewRecords | undefined {
    const { model, latest: step } = this;
    if (!step) return { ...given, kept: 0 };
    const { total: now } = given;
    const before = step.kept === undefined ? now : this.total;
    this.total = now;
    const range = rangeFurtherUp(step.asked, { before, now });
    if (range) {
      const moved = step.asked.start - range.start;
      this.next = { ...step, moved, asked: { ...step.asked, ...range } };
      return undefined;
    }
    // An empty page would look like an empty list.
    if (isPastEnd(step.asked, given.total)) {
      this.restart(step.asked);
      return undefined;
    }
    const { UNIQUE_COLUMN: uniqueColumn } = given.additionalData;
    const most = Math.max(now - before, step.moved ?? 0);
    const { kept = 0 } = step;
    const records = withoutMerged(
      withoutRepeated(given.records, model.records, { most, uniqueColumn }),
      model.records.slice(0, kept),
      model.shownStore?.dataController?.localDataParams,
    );
    this.shownWishes = step.wishes;
    model.paging = step.reached;
    model.pageSize = step.wishes.pageSize ?? this.ownSize(step.reached);
    return { ...given, records, kept };
  }

  /** If code has changed the limit of a page, all pages have that size. */
  private ownSize({ currentPage, limit }: ActionParams): number | undefined {
    const viewSizes = pageSizes(this.model.list.md.getViewMD() ?? {});
    return limit === pageRange(currentPage, viewSizes).limit ? undefined : limit;
  }
}
