import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListFilters } from '#kit/lists/filters/filterState';
import { addFilters } from '#kit/lists/filters/requestFields';
import { listRequest } from '#kit/lists/listRequest';
import { type ActionParams, pageNumbers, pageRange } from '#kit/lists/paging';
import { defaultSort, type SortDirection, type SortOrder, sortedBy } from '#kit/lists/sorting';
import type { WidgetOwner } from '#kit/widgets/widgetRequest';
import type { ListMetadataMassage } from './listMetadata';

declare global {
  interface VqLib {
    listParamsReady: typeof ListParamsReady;
  }
}

/** What to ask for next, and where the list stands once that has come. */
export interface Step {
  asked: ActionParams;
  reached: ActionParams;
}

interface ListSource {
  widgetId: string;
  viewConf: WidgetOwner;
}

/** Decides what the next request of a paging list asks for. */
export class ListParamsReady {
  actionParams: ActionParams;
  /** What a caller of the list has added for this and all later requests. */
  private extraParams: RequestParams = {};

  constructor(
    private readonly list: ListSource,
    private readonly md: ListMetadataMassage,
    private readonly filters: ListFilters,
  ) {
    this.actionParams = this.firstPage(defaultSort(md.getViewColumnMD()));
  }

  private firstPage({ colID, sortDir, sortClass }: SortOrder): ActionParams {
    const numbers = { currentPage: 1, previousPage: 1, nextPage: 2 };
    return { colID, sortDir, sortClass, ...numbers, ...pageRange(1, this.md) };
  }

  /** Back to the first page, in the same order. */
  restart(order: SortOrder = this.actionParams): Step {
    const first = this.firstPage(order);
    return { asked: first, reached: first };
  }

  /** The request still tells the page that the user comes from. */
  turnTo(page: number): Step {
    const asked = { ...this.actionParams, ...pageRange(page, this.md) };
    return { asked, reached: { ...asked, ...pageNumbers(page) } };
  }

  /** A list that grows begins anew. One that shows a single page stays there. */
  sortBy(columnId: string, direction: SortDirection): Step {
    const order = sortedBy(columnId, direction);
    if (this.md.getViewType() !== 'LIST') return this.restart(order);
    const same = { ...this.actionParams, ...order };
    return { asked: same, reached: same };
  }

  /** The fields replace those of an earlier caller, and an order that the user has chosen. */
  setParams({ sort, dir, ...others }: RequestParams = {}): Step {
    this.extraParams = others;
    const order = sort
      ? sortedBy(String(sort), dir === 'DESC' ? 'DESC' : 'ASC')
      : defaultSort(this.md.getViewColumnMD());
    return this.restart(order);
  }

  getParams(asked: ActionParams = this.actionParams): RequestParams {
    const { list, md, filters, extraParams } = this;
    const { widgetId, viewConf } = list;
    const isGrouped = md.getViewType() === 'ADVGROUP';
    const fields = isGrouped ? { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '' } : undefined;
    const request = listRequest({ widgetId, viewMd: md.viewMD, viewConf, filters, fields });
    Object.assign(request, extraParams, asked, { sort: asked.colID, dir: asked.sortDir });
    addFilters(request, filters);
    return request;
  }
}

vq.lib.listParamsReady = ListParamsReady;
