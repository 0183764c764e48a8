import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import type { ActionParams } from '../paging';
import { isPastEnd, pageNumbers, pageRange, positive } from '../paging';
import { withoutRepeated } from '../repeatedRecords';
import type { SortDirection, SortOrder } from '../sorting';
import { sortedBy } from '../sorting';
import type { ListModel, ListPage } from './listModel';

/** What to request next, and which page and order the list has after the answer. */
export interface Step {
  asked: ActionParams;
  reached: ActionParams;
  /** The step leads to another page of the same records. */
  isFurther?: boolean;
  /** The size of all pages from then on. Without it, the view's size applies. */
  pageSize?: number;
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

function fromFurtherUp(step: Step, count: number): Step {
  const { start, limit } = step.asked;
  const first = Math.max(start - count, 0);
  return { ...step, asked: { ...step.asked, start: first, limit: limit + start - first } };
}

/** Turns the pages of a paging list. Its page and its order change only when the answer arrives. */
export class PageSteps {
  private wishes: Wishes = { fields: {}, isOrderChosen: false };
  /** The records on the screen were loaded with these, so the next page must be too. */
  private shownWishes?: Wishes;
  /** The server's number of records in its last answer. */
  private total = 0;

  constructor(private readonly model: ListModel) {}

  get actionParams(): ActionParams {
    return this.model.paging;
  }

  /** Returns to the first page, in the same order. */
  restart(order: SortOrder = this.actionParams): Step {
    const { pageSize } = this.wishes;
    const first = this.model.firstPage(order, pageSize);
    return { asked: first, reached: first, pageSize };
  }

  /** The request still names the page that the user leaves. */
  turnTo(page: number): Step {
    const { pageSize, settings } = this.model;
    const asked = { ...this.actionParams, ...pageRange(page, settings) };
    const reached = { ...asked, ...pageNumbers(page) };
    return { asked, reached, isFurther: true, pageSize };
  }

  /**
   * A list that grows starts again from the first page. One that shows a single page stays there.
   */
  sortBy(columnId: string, direction: SortDirection): Step {
    const order = sortedBy(columnId, direction);
    this.wishes = { ...this.wishes, isOrderChosen: true };
    if (this.model.settings.viewType !== 'LIST') return this.restart(order);
    const same = { ...this.actionParams, ...order };
    return { asked: same, reached: same, pageSize: this.model.pageSize };
  }

  /** The fields replace those of an earlier caller, and an order that the user has chosen. */
  setParams({ sort, dir, limit, ...fields }: RequestParams = {}): Step {
    const pageSize = positive(limit) || undefined;
    this.wishes = { fields, pageSize, isOrderChosen: Boolean(sort) };
    const direction = dir === 'DESC' ? 'DESC' : 'ASC';
    return this.restart(sort ? sortedBy(String(sort), direction) : this.model.defaultOrder);
  }

  /**
   * Returns the part of a request that business code sees. It is that of the first load for every
   * page.
   */
  private get initialParams(): RequestParams {
    const { model } = this;
    const { start, limit, colID: sort, sortDir: dir } = model.firstPage(model.defaultOrder);
    const isGrouped = model.settings.viewType === 'ADVGROUP';
    return {
      start,
      limit,
      sort,
      dir,
      ...(isGrouped && { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '' }),
    };
  }

  getParams(asked: ActionParams = this.actionParams): RequestParams {
    const { fields, isOrderChosen } = this.wishes;
    const order = isOrderChosen ? { sort: asked.colID, dir: asked.sortDir } : undefined;
    return this.model.request(this.initialParams, (request) =>
      Object.assign(request, fields, asked, order),
    );
  }

  /**
   * While a list grows, others may add or remove records. If some are missing, those that follow
   * have moved up, so the list asks again from further up.
   */
  take(step: Step, answered: (page: ListPage) => void, failed?: () => void, moved = 0): void {
    const { wishes, model } = this;
    model.load(this.getParams(step.asked), {
      isFurther: step.isFurther,
      answered: (given) => {
        const isGrowing = step.isFurther && model.settings.viewType === 'PAGING';
        const change = isGrowing ? given.total - this.total : 0;
        this.total = given.total;
        if (change < 0 && given.total > 0) {
          this.take(fromFurtherUp(step, -change), answered, failed, -change);
          return;
        }
        // An empty page would look like an empty list.
        if (isPastEnd(step.asked, given.total)) {
          this.take(this.restart(step.asked), answered, failed);
          return;
        }
        const { UNIQUE_COLUMN: uniqueColumn } = given.additionalData;
        const most = Math.max(change, moved);
        const records = withoutRepeated(given.records, model.records, { most, uniqueColumn });
        const page = { ...given, records };
        this.shownWishes = wishes;
        this.model.paging = step.reached;
        this.model.pageSize = step.pageSize;
        answered(page);
      },
      failed: () => {
        this.wishes = this.shownWishes ?? wishes;
        failed?.();
      },
    });
  }

  /** Asks for the records of a group, unless another load is running. */
  loadGroup(groupFilters: string, answered: (records: StoreRecord[]) => void): void {
    if (this.model.isRunning) return;
    const group = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: groupFilters, start: 0, limit: '' };
    const request = { ...this.getParams(), ...group };
    this.model.load(request, {
      isFurther: true,
      answered: ({ records }) => answered(records),
    });
  }
}
