/*
 * Opens the agreement from the store in a window that the user can close, and that also closes
 * when its owner ends.
 */
import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { htmlDecode } from '#core/values/texts';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { serviceStore } from '../../serviceStore';

/** Shows the document with the clauses that the parties have agreed on. */
export function openAgreement(owner: Owner): void {
  const items = document.createElement('div');
  // Decoding must come before cleaning, since encoded tags only turn into markup when they are
  // decoded.
  items.innerHTML = cleanMarkup(htmlDecode(serviceStore.sla_document));
  const buttons = [{ text: frameworkText('LBL_CLOSE', 'Close') }];
  const title = nameInBundle('fulfilment', 'SLA document');
  const window = new vq.Window({ title, items, buttons });
  window.show();
  owner.own(() => window.close());
}
