import { page } from '#core/server/page';
import {
  addEntry,
  enterEntry,
  hideStepsFromForms,
  isFirstEntry,
  isSpareEntry,
  isSteppingBack,
  replaceAddress,
  restoreEntry,
  stepBack,
} from '../document/historyEntries';
import { followOpenings, hasBackKey, pressBackKey } from './windows';

/** The browser scrolls to where the screen before has been, although the one on show stays. */
function keepScrolled(): void {
  const { scrollX, scrollY } = window;
  requestAnimationFrame(() => scrollTo(scrollX, scrollY));
}

/** Goes back to the entry below a spare one, which shows the same screen, and on from there. */
function leaveSpareEntry(next: () => void): void {
  if (!isSpareEntry() || isSteppingBack()) {
    next();
    return;
  }
  const goOn = (event: PopStateEvent) => {
    event.stopImmediatePropagation();
    next();
  };
  addEventListener('popstate', goOn, { once: true, capture: true });
  stepBack();
}

/**
 * Has the browser's back key close the window on top, as the phone's does, before it leaves the screen or the app. The
 * function returns the URL hash of the screen on show, also while the browser is going back to another one.
 */
export function closeWindowsByBrowser(hashOnShow: () => string): void {
  /** True while the entry on show is a spare one. The screen also stands in the entry below. */
  let isOnSpare = isSpareEntry();
  enterEntry();
  hideStepsFromForms(() => isOnSpare || hasBackKey());
  page.leaveSpareEntry = leaveSpareEntry;
  followOpenings(() => {
    enterEntry();
    // Without an entry below the window, the key would leave the app.
    if (isFirstEntry()) addEntry(location.hash, true);
    isOnSpare = isSpareEntry();
  });
  addEventListener('popstate', (event) => {
    const stepsBack = enterEntry();
    const hasLeftSpare = isOnSpare && stepsBack === 1;
    isOnSpare = isSpareEntry();
    if (stepsBack === 0) return;
    if (hasBackKey() && !isSteppingBack()) {
      event.stopImmediatePropagation();
      keepScrolled();
      // With its address back, the screen below the window stays.
      restoreEntry(hashOnShow(), hasLeftSpare);
      isOnSpare = hasLeftSpare;
      pressBackKey();
    } else if (hasLeftSpare) {
      // The user may have chosen another layout since the window has closed.
      replaceAddress(hashOnShow());
      history.back();
    }
  });
}
