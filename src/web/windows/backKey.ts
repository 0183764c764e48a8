import {
  addEntry,
  enterEntry,
  hideStepsFromForms,
  isFirstEntry,
  isSpareEntry,
  replaceAddress,
  startEntries,
} from '#kit/document/historyEntries';
import { hasBackKey, openWindow, pressBackKey, type WindowOptions } from '#kit/responsive/windows';
import { hashOnShow } from '../routing/router';

/** True while the entry on show is a spare one. The screen also stands in the entry below. */
let isOnSpare = isSpareEntry();

/** Shows a window that the browser's back key closes as well as the phone's. */
export function openOverPage(element: HTMLElement, options: WindowOptions): void {
  openWindow(element, options);
  enterEntry();
  // Without an entry below the window, the key would leave the app.
  if (isFirstEntry()) addEntry(location.hash, true);
  isOnSpare = isSpareEntry();
}

startEntries();
hideStepsFromForms(() => isOnSpare || hasBackKey());
addEventListener('popstate', () => {
  const stepsBack = enterEntry();
  const hasLeftSpare = isOnSpare && stepsBack === 1;
  isOnSpare = isSpareEntry();
  if (stepsBack === 0) return;
  if (hasBackKey()) {
    // With its address back, the screen below the window stays.
    addEntry(hashOnShow(), hasLeftSpare);
    isOnSpare = hasLeftSpare;
    pressBackKey();
  } else if (hasLeftSpare) {
    // The user may have chosen another layout since the window has closed.
    replaceAddress(hashOnShow());
    history.back();
  }
});
