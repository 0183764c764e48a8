import { libraryWidget } from './queues';

/** Keeps the number of requests in each queue for as long as the app runs. */
export class QueueTotals {
  /** The widget whose tabs are the categories. */
  parentAppId = libraryWidget;
  /** True once the tabs of the categories have been drawn. */
  parentCountFlag = false;
  private totals?: Map<string, Map<string, number>>;

  initiate(): Map<string, Map<string, number>> {
    this.totals ??= new Map();
    return this.totals;
  }

  setTotal(queueId: string, categoryId: string, total: number): void {
    const totals = this.initiate();
    totals.set(categoryId, (totals.get(categoryId) ?? new Map()).set(queueId, total));
  }

  /** Returns undefined for a queue or category that has not loaded yet. */
  getTotal(...ids: [categoryId: string] | [queueId: string, categoryId: string]) {
    if (ids.length === 2) return this.totals?.get(ids[1])?.get(ids[0]);
    const queues = this.totals?.get(ids[0]);
    return queues && [...queues.values()].reduce((sum, total) => sum + total);
  }
}
