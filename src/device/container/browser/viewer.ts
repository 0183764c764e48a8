import type { Fail, Ok } from '../container';
import { readFile } from './files';
import { putOut } from './outbox';
import { openWindow } from './windowOpening';

/**
 * The address from which a window reads its document. It is released when the next document opens.
 */
let shownAddress = '';

async function show(address: string, contentType: string): Promise<void> {
  const file = await readFile(address);
  const documentAddress = URL.createObjectURL(new Blob([file], { type: contentType }));
  const page = await new Promise((opened) => openWindow(documentAddress, '', opened));
  URL.revokeObjectURL(shownAddress);
  shownAddress = documentAddress;
  if (!page) throw new Error(`${file.name} has no window.`);
  putOut({ kind: 'document', name: file.name, contentType });
}

/** Shows a file in a new window, and records it in the outbox. */
export function openDocument(address: string, contentType: string, ok: Ok, fail: Fail): void {
  show(address, contentType).then(ok, fail);
}
