/*
 * Lets two handles resize a vertical tab strip. The strip's own classes are the state each tap
 * starts from, and the content beside it changes in the same tap.
 */
import { everyTap, onFirstTap } from '#kit/document/gestures/repeatedTap';

/** The user can narrow or hide a vertical strip, so that the content has more room. */
export function bindHandles(strip: Element): void {
  const content = strip.parentElement?.querySelector(':scope > .tab-content');
  if (!content) return;

  strip.querySelector('.expandrq-lftnv')?.addEventListener(
    'click',
    everyTap(() => {
      // Taps cycle through three widths: full to narrow (`navmin-vw`), narrow to hidden
      // (`navhide-vw`), hidden back to full, where all four classes are off.
      const isHidden = strip.classList.contains('navhide-vw');
      const isNarrow = !isHidden && strip.classList.contains('navmin-vw');
      strip.classList.toggle('navhide-vw', isNarrow);
      strip.classList.toggle('navmin-vw', !isHidden && !isNarrow);
      content.classList.toggle('contentfull-vw', isNarrow);
      content.classList.toggle('contentmax-vw', !isHidden && !isNarrow);
    }),
  );

  strip.querySelector('.smexpandrq-lftnv')?.addEventListener(
    'click',
    onFirstTap(() => {
      strip.classList.toggle('navhide-vw');
      content.classList.toggle('contentmax-vw');
    }),
  );
}
