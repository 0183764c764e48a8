import type { Fail, Ok } from '../container';
import { readFile } from './files';
import { putOut } from './outbox';

/** A window reads its document through this address, which is released for the next document. */
let shownAddress = '';

async function show(address: string, contentType: string): Promise<void> {
  const file = await readFile(address);
  URL.revokeObjectURL(shownAddress);
  shownAddress = URL.createObjectURL(new Blob([file], { type: contentType }));
  if (!window.open(shownAddress, '_blank')) {
    throw new Error('The browser did not let the app open a window.');
  }
  putOut({ kind: 'document', name: file.name, contentType });
}

/** Shows a file in a new window, and notes it in the outbox. */
export function openDocument(address: string, contentType: string, ok: Ok, fail: Fail): void {
  show(address, contentType).then(ok, fail);
}
