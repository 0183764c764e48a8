import { leaveApp } from '#device/facades/browser/leaveApp';
import { downloadDocument } from './downloads';

declare global {
  var openPDF: typeof openDocument;
}

/**
 * Opens a document of the app's server, or of another one. The app only fetches documents that a query identifies.
 * Others, such as manuals, open as ordinary pages.
 */
export function openDocument(address: string): void {
  if (/^\/(?!\/)[^?]*\?./.test(address)) downloadDocument(address);
  else if (address) leaveApp(address);
}

globalThis.openPDF = openDocument;
