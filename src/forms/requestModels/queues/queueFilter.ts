import type { Filter } from '#core/server/filterChain';
import type { PreparedRequest } from '#core/server/requestConfig';
import { listValueIn, readListValue, totalOf } from '#core/store/listAnswer';
import { rewriteRecord } from './queueRecords';
import { queueViews } from './queues';

export const queueFilterName = 'RMWFilter';

export type TakeTotal = (queueId: string, categoryId: string, total: number) => void;

const isForQueue = ({ params }: PreparedRequest) => queueViews.includes(String(params.VIEW_ID));

/** Marks the requests of the queues, and prepares their answers for the lists. */
export const queueFilter = (takeTotal: TakeTotal): Filter => ({
  name: queueFilterName,
  before(request) {
    if (isForQueue(request)) request.params.IS_REQUEST_MODELER = true;
  },
  after({ resp }, request) {
    if (!isForQueue(request)) return;
    const value = listValueIn(resp);
    for (const record of readListValue(value).records) rewriteRecord(record);
    // A failed request, or one for the view's metadata, does not contain the number of requests.
    if (value.TOTAL_COUNT === undefined) return;
    const { WIDGET_ID, parentId } = request.params;
    takeTotal(String(WIDGET_ID), String(parentId), totalOf(value));
  },
});
