/*
 * Draws a scrollable footer strip whose buttons open sample forms and messages. It extends the
 * common touch footer with its own template and entries, and adds the taps and the scroller once
 * the markup is applied.
 */
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { registerHeads } from '#kit/layouts/registerHeads';
import { scroll } from '../../page/scroller/scroller';
import { TouchFooter } from '../heads/footer';
import { TouchHeader } from '../heads/header';
import { footerEntries, openEntry } from './entries';
import './footer.css';

/** A strip of entries. Each opens another kind of form or message. */
class MorvaneFooter extends TouchFooter {
  readonly entries = footerEntries();

  protected override get template(): string {
    return 'morvane/footer_template.vqtpl';
  }

  override applyTemplate(markup: string): void {
    // Has to run first, because the strip looked up next is part of this markup.
    super.applyTemplate(markup);
    const strip = $(this.parentElem).find('#footerInnerScroller');
    listen(pageOwner, strip, 'click', 'button', (tap) => {
      // While the strip has this class, a click belongs to a swipe and must not open an entry.
      if (strip.hasClass('preventClickOnScroll')) return;
      openEntry(tap.currentTarget);
    });
    const settings = { scrollX: true, scrollbars: false, preventBeforeScroll: true };
    scroll('footerInnerScroller', 'add', settings);
  }
}

registerHeads(
  'JQM',
  'menu',
  { header: TouchHeader, footer: MorvaneFooter },
  'vq.applnlayout.morvane',
);
