import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import { webAddress } from '#device/facades/browser/leaveApp';
import { showServerDocument } from '#kit/files/showServerDocument';
import { fileKind } from './fileKind';
import { getParameterByName } from './parameters';

export interface DocumentKind {
  /** This query field identifies the document, and its value names the file. */
  key: string;
  method: 'GET' | 'POST';
  /** True if the address is complete. Otherwise it is a path on the app's server. */
  isWholeAddress?: boolean;
}

/** The value comes from outside, and must not lead out of the folder. */
const fileName = (id: string, ending: string) =>
  `${id.replace(/[^\p{L}\d_.-]/gu, '_')}_receipt.${ending}`;

/** Opens the document at an address on the phone. Rejects if it can't be fetched or saved. */
export async function fetchDocument(kind: DocumentKind, given: string): Promise<void> {
  const address = webAddress(
    kind.isWholeAddress ? given : joinAddress(localStorage.getItem('appServer'), given),
  );
  if (!address) return;
  const id = getParameterByName(kind.key, address);
  if (!id) {
    LOGGER.error(`The address of a document lacks its field "${kind.key}".`);
    return;
  }
  const { method } = kind;
  const contentType = 'application/json; charset=utf-8';
  await showServerDocument({ method, url: address, contentType }, (answer) => {
    const { type, ending } = fileKind(answer.type);
    return new File([answer.bytes], fileName(id, ending), { type });
  });
}
