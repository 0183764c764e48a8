import { listValueIn, totalOf } from '#core/store/listAnswer';
import { type RemoteLoadOptions, Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { rangeFurtherUp } from './movedRecords';
import { withoutRepeated } from './repeatedRecords';

/** Lacks and repeats no record if others add or remove some while the store grows page by page. */
export class GrowingStore extends Store {
  /** The number of records that are asked for once more, since they may have moved up. */
  private moved = 0;
  private following = 0;
  /** The number of records in the last answer, before business code has changed it. */
  private received = 0;

  override loadRemoteData(options: RemoteLoadOptions = {}): false | undefined {
    const { cb } = options;
    if (!cb) return super.loadRemoteData(options);
    const store = this;
    return super.loadRemoteData({
      ...options,
      cb(this: unknown, answer: unknown, ...others: never[]) {
        store.received = listValueIn(answer).ALL_RECORDS?.length ?? 0;
        cb.call(this, answer as never, ...others);
      },
    });
  }

  override controllerProcessedData(answer: unknown, local: boolean, remote: boolean): void {
    const value = listValueIn<StoreRecord>(answer);
    if (remote && this.accumulate && !this.take(value)) return;
    super.controllerProcessedData(answer, local, remote);
  }

  protected override nextStart(): number {
    return this.accumulate ? this.following : super.nextStart();
  }

  /** Returns false if the store has asked again, from further up. */
  private take(value: ReturnType<typeof listValueIn<StoreRecord>>): boolean {
    const { params, records, moved } = this;
    const asked = { start: Number(params.start) || 0, limit: Number(params.limit) };
    const total = { before: Number(this.totalAvailableRecords), now: totalOf(value) };
    const range = records.length > 0 && rangeFurtherUp(asked, total);
    if (range) {
      this.moved = asked.start - range.start;
      this.totalAvailableRecords = total.now;
      this.start = range.start;
      Object.assign(params, range);
      this.loadPaginatedControllerData();
      return false;
    }
    const page = value.ALL_RECORDS || [];
    const most = Math.max(total.now - total.before, moved);
    const uniqueColumn = value.ADDITIONAL_DATA ? value.ADDITIONAL_DATA.UNIQUE_COLUMN : undefined;
    value.ALL_RECORDS = withoutRepeated(page, records, { most, uniqueColumn });
    this.following = asked.start + Math.max(page.length, this.received);
    if (moved) params.limit = asked.limit - moved;
    this.moved = 0;
    // A page without records doesn't move the store on.
    if (page.length === 0 && this.received > 0) {
      this.totalAvailableRecords = total.now;
      this.start = this.following;
      params.start = this.following;
    }
    return true;
  }
}
