import { isFirstEntry } from '#kit/document/history/historyEntries';
import { utility } from '../page/utility';

declare global {
  interface TouchUtility {
    /** Goes one step back, but never out of the app. */
    navigateToPrev(): void;
    /** The router calls these when a pop-up enters the address or leaves it. Scripts may replace them. */
    enableBackNavigation(): void;
    disableBackNavigation(): void;
  }
}

const nothing = () => undefined;

Object.assign(utility, {
  navigateToPrev() {
    if (isFirstEntry()) return;
    globalThis.innerDocClick = true;
    history.back();
  },
  enableBackNavigation: nothing,
  disableBackNavigation: nothing,
});
