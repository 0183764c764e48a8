import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { ListRenderer } from './listRenderer';

type SwitchedList = Pick<
  ListRenderer,
  'parentCont' | 'rowTempUrl' | 'compactView' | 'config' | 'drawAgain'
>;

const settleTime = 500;

/** Shows each record as a card of its own while the table is wider than its place. */
export class CompactSwitch {
  private width = innerWidth;
  private timer = 0;
  private lacksCards = false;

  constructor(
    private readonly list: SwitchedList,
    owner: Owner,
  ) {
    if (!list.rowTempUrl) {
      listen(owner, window, 'resize', this.onResize);
      // Phones seldom have room for a table, so the cards come while the records are on their way.
      const folder = vq.util.getFWTemplatePath();
      vq.templateManager.createTemplate('listViewMobile.vqtpl', {}, folder).prefetch();
    }
    owner.own(() => clearTimeout(this.timer));
  }

  /** Draws cards in place of a table that does not fit, and returns whether it has done so. */
  leaveTable(): boolean {
    if (this.lacksCards || this.list.compactView || !this.isOverflowing()) return false;
    LOGGER.log('Scrollbar enabled');
    // The table must not flash until the cards have come, which take its place.
    $(this.list.parentCont).find('.table-responsive').css('visibility', 'hidden');
    this.list.drawAgain(true);
    return true;
  }

  /** A table that scrolls sideways is better than nothing where the cards' template can't be had. */
  stayTable(): void {
    this.lacksCards = true;
    this.list.drawAgain(false);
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
