import { utility } from '../page/utility';
import { isFirstEntry } from './historyEntries';

declare global {
  interface TouchUtility {
    /** Goes to where the user was before, but not out of the app. */
    navigateToPrev(): void;
    /** The router calls these when a pop-up enters the address or leaves it. They are for scripts to replace. */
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
