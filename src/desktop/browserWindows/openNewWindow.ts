import { vq } from '#core/root';
import { ownOrigin, pageAddress } from './pageAddress';
import { printWhenLoaded } from './printWhenLoaded';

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
  const opened = window.open(page.href, windowName, features);
  if (!opened) return;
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
