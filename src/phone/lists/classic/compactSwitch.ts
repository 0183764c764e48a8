import { LOGGER } from '#core/log/logger';
import { $ } from '#kit/document/jquery';
import type { ListRenderer } from './listRenderer';

const settleTime = 500;

/** Shows each record as a card of its own while the table is wider than its place. */
export class CompactSwitch {
  private width = innerWidth;
  private timer = 0;

  constructor(private readonly list: ListRenderer) {
    if (!list.rowTempUrl) addEventListener('resize', this.onResize);
  }

  /** Draws cards in place of a table that does not fit, and tells whether it has done so. */
  leaveTable(): boolean {
    if (this.list.compactView || !this.isOverflowing()) return false;
    LOGGER.log('Scrollbar enabled');
    this.list.drawAgain(true);
    return true;
  }

  end(): void {
    clearTimeout(this.timer);
    removeEventListener('resize', this.onResize);
  }

  private readonly onResize = (): void => {
    $(this.list.parentCont)
      .find('[data-icn-action="show-hide-columns"]')
      .parent()
      .removeClass('open');
    if (innerWidth === this.width) return;
    this.width = innerWidth;
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.fit(), settleTime);
  };

  private fit(): void {
    // In a closed tab nothing has a width.
    if (this.list.parentCont.getClientRects().length === 0) return;
    if (!this.list.compactView) this.leaveTable();
    else if (this.list.config && !this.isOverflowing()) {
      LOGGER.log('Scrollbar not exists');
      this.list.drawAgain(false);
    }
  }

  /** Closed groups count as well, since they may open. */
  private isOverflowing(): boolean {
    const place = $(this.list.parentCont).find('.table-responsive');
    const closed = place.find('tbody > tr.hidden').removeClass('hidden');
    const { scrollWidth = 0, clientWidth = 0 } = place[0] ?? {};
    closed.addClass('hidden');
    return scrollWidth > clientWidth;
  }
}
