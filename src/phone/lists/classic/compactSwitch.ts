import type { Owner } from '#core/components/lifetime';
import { leaving } from '#core/leaving/leaving';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isHidden, whenShown } from '#kit/document/elements/whenShown';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { ListRenderer } from './listRenderer';

type SwitchedList = Pick<
  ListRenderer,
  'parentCont' | 'rowTempUrl' | 'compactView' | 'config' | 'drawAgain'
>;

const settleTime = 500;

/** Shows each record as a card while the table is wider than its frame. */
export class CompactSwitch {
  private width = innerWidth;
  private timer = 0;
  private lacksCards = false;
  private isAwaited = false;

  constructor(
    private readonly list: SwitchedList,
    private readonly owner: Owner,
  ) {
    if (!list.rowTempUrl) {
      listen(owner, window, 'resize', this.onResize);
      // A phone seldom has room for a table, so the template for cards is loaded together with the
      // records.
      const folder = vq.util.getFWTemplatePath();
      vq.templateManager.createTemplate('listViewMobile.vqtpl', {}, folder).prefetch();
    }
    owner.own(() => clearTimeout(this.timer));
  }

  /** Replaces a table that does not fit with cards. Returns whether it has done so. */
  leaveTable(): boolean {
    if (this.lacksCards || this.list.compactView) return false;
    if (this.waitsForUser() || !this.isOverflowing()) return false;
    LOGGER.log('Scrollbar enabled');
    // The table is hidden until the cards replace it, so that it does not flash.
    $(this.list.parentCont).find('.table-responsive').css('visibility', 'hidden');
    this.list.drawAgain(true);
    return true;
  }

  /** If the template for cards cannot be loaded, the table stays and scrolls sideways. */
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

  /** Another shape draws the rows anew, without what the user has entered there. */
  private fit(): void {
    if (this.waitsForUser() || leaving.holdsEntries(this.list.parentCont)) return;
    if (!this.list.compactView) this.leaveTable();
    else if (this.list.config && !this.isOverflowing()) {
      LOGGER.log('Scrollbar not exists');
      this.list.drawAgain(false);
    }
  }

  /** A hidden list is fitted once when the user opens what hides it, however often it has loaded. */
  private waitsForUser(): boolean {
    const { owner, list } = this;
    if (!isHidden(list.parentCont)) return false;
    if (this.isAwaited) return true;
    this.isAwaited = true;
    whenShown(owner, list.parentCont, () => {
      this.isAwaited = false;
      this.fit();
    });
    return true;
  }

  /** Closed groups count as well, since they may open. */
  private isOverflowing(): boolean {
    const frame = $(this.list.parentCont).find('.table-responsive');
    const closed = frame.find('tbody > tr.hidden').removeClass('hidden');
    const { scrollWidth = 0, clientWidth = 0 } = frame[0] ?? {};
    closed.addClass('hidden');
    return scrollWidth > clientWidth;
  }
}
