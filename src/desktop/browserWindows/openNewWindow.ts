import { vq } from '#core/root';
import { ownOrigin, pageAddress } from './pageAddress';
import { documentIn, isOnItsWay, printWhenLoaded } from './printWhenLoaded';

interface IdleTask {
  cancel(): void;
}

declare global {
  interface VqRoot {
    /** All browser windows that the app has opened, also those that the user has closed. */
    openWindows: Window[];
    printWindow?: Window;
    showPrint: (page: Window) => void;
    /** Set by the code of the session: the idle time, the time to answer its warning, and their start. */
    sessionTimeout?: IdleTask;
    timedoutWindowClose?: IdleTask;
    startTimer?: () => void;
  }
}

/** The latest window of each name, with the document that it showed before its page. */
const named = new Map<string, { opened: Window; earlier?: Document }>();

/** Returns the name, unless its window still waits for a page or file, which another address would break off. */
function freeName(windowName: string): string {
  const last = named.get(windowName);
  const isWaiting = last && !last.opened.closed && isOnItsWay(last.opened, last.earlier);
  return isWaiting ? '_blank' : windowName;
}

/** Opens a page in a browser window of its own. Our own pages can reach the app by their `opener`. */
function openNewWindow(address: string, windowName: string, asked?: string): void {
  const page = pageAddress(address);
  if (!page) return;
  // The user is active in the new window, so the idle time starts again.
  vq.sessionTimeout?.cancel();
  vq.timedoutWindowClose?.cancel();
  vq.startTimer?.();
  const features = asked || 'resizable=1;';
  if (page.origin !== ownOrigin()) {
    // A window of this name may already show a page of ours, and would keep its access to the app.
    window.open(page.href, '_blank', `noopener,${features}`);
    return;
  }
  const name = freeName(windowName);
  const opened = window.open(page.href, name, features);
  if (!opened) return;
  if (name === windowName) named.set(name, { opened, earlier: documentIn(opened) });
  // A window that is already open may be behind the app.
  opened.focus();
  vq.openWindows.push(opened);
  if (windowName !== 'PRINT_IMAGE') return;
  vq.printWindow = opened;
  vq.showPrint(opened);
}

vq.openWindows = [];
vq.showPrint = printWhenLoaded;
vq.openNewWindow = openNewWindow;
