import { listValueIn, totalOf } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { rangeFurtherUp } from './movedRecords';
import { withoutRepeated } from './repeatedRecords';

/** Lacks and repeats no record if others add or remove some while the store grows page by page. */
export class GrowingStore extends Store {
  /** The number of records that are asked for once more, since they may have moved up. */
  private moved = 0;
  private following = 0;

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
    this.following = asked.start + page.length;
    if (moved) params.limit = asked.limit - moved;
    this.moved = 0;
    return true;
  }
}
