import {
  addEntry,
  enterEntry,
  hideStepsFromForms,
  isFirstEntry,
  startEntries,
} from '#kit/document/historyEntries';
import { hasBackKey, openWindow, pressBackKey, type WindowOptions } from '#kit/responsive/windows';
import { hashOnShow } from '../routing/router';

/** Shows a window that the browser's back key closes as well as the phone's. */
export function openOverPage(element: HTMLElement, options: WindowOptions): void {
  openWindow(element, options);
  enterEntry();
  // Without an entry below the window, the key would leave the app.
  if (isFirstEntry()) addEntry(location.hash);
}

startEntries();
hideStepsFromForms(hasBackKey);
addEventListener('popstate', () => {
  const stepsBack = enterEntry();
  if (stepsBack === 0) return;
  if (hasBackKey()) {
    // With its address back, the screen below the window stays.
    addEntry(hashOnShow());
    pressBackKey();
  } else if (stepsBack === 1 && location.hash === hashOnShow()) history.back();
});
