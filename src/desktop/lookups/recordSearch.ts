import type { Owner } from '#core/components/lifetime';
import type { RequestParams } from '#core/server/requestConfig';
import { decode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { request } from '../toolkit/requests/request';
import { QMM } from '../widgets/multiView/multiViewModel';

/** The columns of a row by their ids. */
export type ListRecord = Record<string, unknown>;

export interface FoundRecords {
  /** The number of all matches, of which the answer may only have the first ones. */
  TOTAL_COUNT?: number | string;
  ALL_RECORDS?: ListRecord[];
}

export const hasOneRecord = ({ TOTAL_COUNT, ALL_RECORDS }: FoundRecords): boolean =>
  Number(TOTAL_COUNT) === 1 && ALL_RECORDS?.[0] !== undefined;

type Take = (found: FoundRecords) => void;

/** Two records are enough to tell one match from several. */
const firstRecords = { start: 0, limit: 2 };

/** Runs a function when the widget's default view has loaded. After a failure, the user gets a message. */
function withView(widgetId: string, run: () => void): void {
  if (QMM.getViewDefinition(widgetId)) run();
  else QMM.initAjaxReq({ params: { WIDGET_ID: widgetId }, successhandler: run });
}

/**
 * Returns the fields of the list's requests without the mark that they are quiet, since the page has to be covered
 * while the user waits.
 */
function listFields(widgetId: string): RequestParams {
  const viewMd = QMM.getViewDefinition(widgetId)?.getViewMD();
  return viewRequest(desktopRequests.lookup, { widgetId, viewMd, fields: firstRecords });
}

/**
 * Searches for records of a widget's list for one field. Only its newest search is answered, and none after its end.
 */
export class RecordSearch {
  /** True until the newest search has been answered or has failed. */
  isWaiting = false;
  private newest = new AbortController();

  constructor(owner: Owner) {
    owner.own(() => this.newest.abort());
  }

  /** Sends the request that the list itself would send, with the caller's fields added. */
  searchWidget(
    widgetId: string,
    complete: (fields: RequestParams) => RequestParams,
    take: Take,
  ): void {
    const signal = this.restart();
    withView(widgetId, () => {
      if (!signal.aborted) this.send(complete(listFields(widgetId)), take, signal);
    });
  }

  search(fields: RequestParams, take: Take): void {
    this.send(fields, take, this.restart());
  }

  private restart(): AbortSignal {
    this.newest.abort();
    this.newest = new AbortController();
    return this.newest.signal;
  }

  private send(params: RequestParams, take: Take, signal: AbortSignal): void {
    this.isWaiting = true;
    request({
      params,
      mustHave: 'response',
      signal,
      success({ responseText }) {
        const found = decode(responseText).response?.value;
        if (!isEmpty(found)) take(found);
      },
      callback: () => {
        if (!signal.aborted) this.isWaiting = false;
      },
    });
  }
}
