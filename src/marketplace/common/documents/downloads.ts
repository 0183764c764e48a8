import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { b64toBlob } from './base64';
import type { DocumentKind } from './fetchDocument';
import { firstParameterName, getParameterByName } from './parameters';

type OpenDocument = (address: string) => void;

declare global {
  var downloadEPBGDoc: OpenDocument;
  var downloadEPBG: OpenDocument;
  var downloadContract: OpenDocument;
  var downloadShipment: OpenDocument;
  var downloadPaymentReceipt: OpenDocument;
}

const kinds = {
  downloadEPBGDoc: { key: 'sequenceNumber', method: 'POST' },
  downloadEPBG: { key: 'contract_number', method: 'POST' },
  downloadContract: { key: 'contractId', method: 'GET', isWholeAddress: true },
  downloadShipment: { key: 'shipmentNumber', method: 'POST' },
  downloadPaymentReceipt: { key: 'contractNumber', method: 'POST' },
} satisfies Record<string, DocumentKind>;

export type DocumentOperation = keyof typeof kinds;

const logFailure = (error: unknown) => LOGGER.error('A document could not be fetched.', error);

/** A browser shows a document by itself. The phone's web view cannot, so there the app fetches it. */
function download(kind: DocumentKind, address: string): void {
  if (!needs.isHybrid) leaveApp(address);
  else {
    import('./fetchDocument')
      .then(({ fetchDocument }) => fetchDocument(kind, address))
      .catch(logFailure);
  }
}

/** Opens the document at a server path, whose first query field identifies it. */
export const downloadDocument = (path: string): void =>
  download({ key: firstParameterName(path), method: 'POST' }, path);

/** Two imports may end in any order, so each waits for the one before, and the later save wins. */
let lastImport: Promise<unknown> = Promise.resolve();

function savebase64AsPDF(folder: string, name: string, base64: string, contentType: string): void {
  lastImport = lastImport
    .then(() => import('#device/files/showDocument'))
    .then(({ showDocument }) => void showDocument(folder, name, b64toBlob(base64, contentType)))
    .catch(logFailure);
}

for (const [name, kind] of Object.entries(kinds)) {
  Object.assign(globalThis, { [name]: (address: string) => download(kind, address) });
}
Object.assign(globalThis, { getParameterByName, b64toBlob, savebase64AsPDF });
