import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import type { ActionParams } from '../paging';
import { pageNumbers, pageRange } from '../paging';
import type { SortDirection, SortOrder } from '../sorting';
import { sortedBy } from '../sorting';
import type { ListModel, ListPage } from './listModel';

/** Says what to ask for next, and where the list stands once that has come. */
export interface Step {
  asked: ActionParams;
  reached: ActionParams;
}

/** Moves a paging list. Its page and its order change only when the answer has come. */
export class PageSteps {
  /** A caller of the list has added these fields for all later requests. */
  private extraParams: RequestParams = {};

  constructor(private readonly model: ListModel) {}

  get actionParams(): ActionParams {
    return this.model.place;
  }

  /** Goes back to the first page, in the same order. */
  restart(order: SortOrder = this.actionParams): Step {
    const first = this.model.firstPage(order);
    return { asked: first, reached: first };
  }

  /** The request still names the page that the user comes from. */
  turnTo(page: number): Step {
    const asked = { ...this.actionParams, ...pageRange(page, this.model.settings) };
    return { asked, reached: { ...asked, ...pageNumbers(page) } };
  }

  /** A list that grows begins anew. One that shows a single page stays there. */
  sortBy(columnId: string, direction: SortDirection): Step {
    const order = sortedBy(columnId, direction);
    if (this.model.settings.viewType !== 'LIST') return this.restart(order);
    const same = { ...this.actionParams, ...order };
    return { asked: same, reached: same };
  }

  /** The fields replace those of an earlier caller, and an order that the user has chosen. */
  setParams({ sort, dir, ...others }: RequestParams = {}): Step {
    this.extraParams = others;
    const direction = dir === 'DESC' ? 'DESC' : 'ASC';
    return this.restart(sort ? sortedBy(String(sort), direction) : this.model.defaultOrder);
  }

  getParams(asked: ActionParams = this.actionParams): RequestParams {
    const isGrouped = this.model.settings.viewType === 'ADVGROUP';
    const fields = isGrouped ? { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '' } : undefined;
    return this.model.request(fields, (request) =>
      Object.assign(request, this.extraParams, asked, { sort: asked.colID, dir: asked.sortDir }),
    );
  }

  take({ asked, reached }: Step, answered: (page: ListPage) => void, failed?: () => void): void {
    this.model.load(this.getParams(asked), {
      answered: (page) => {
        this.model.place = reached;
        answered(page);
      },
      failed,
    });
  }

  /** Asks for the records of a group, unless another load is running. */
  loadGroup(groupFilters: string, answered: (records: StoreRecord[]) => void): void {
    if (this.model.isRunning) return;
    const group = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: groupFilters, start: 0, limit: '' };
    const request = { ...this.getParams(), ...group };
    this.model.load(request, { answered: ({ records }) => answered(records) });
  }
}
