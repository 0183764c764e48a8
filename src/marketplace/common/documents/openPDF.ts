import { leaveApp } from '#device/facades/browser/leaveApp';
import { downloadDocument } from './downloads';

declare global {
  var openPDF: typeof openDocument;
}

/**
 * Opens a document of the app's server, or one that stands elsewhere. The app fetches only those that a
 * query identifies. All others, such as manuals, are pages like any other.
 */
export function openDocument(address: string): void {
  if (/^\/(?!\/)[^?]*\?./.test(address)) downloadDocument(address);
  else if (address) leaveApp(address);
}

globalThis.openPDF = openDocument;
