import { leaveApp } from '#device/facades/browser/leaveApp';

/** Only help pages get a window of their own. The older portal's callers also ask for others. */
export function openNewWindow(path: string, type: string, features?: string): void {
  if (type === 'helpwin') leaveApp(new URL(path, document.baseURI).href, features);
}
