/*
 * Shared by the tests of older fields, this draws a form into the page body and returns it with a
 * lookup for its members.
 */
import { VRB } from '#core/texts/resourceBundle';
import { byId } from '../../toolkit/base/componentTable';
import type { Item } from '../../toolkit/base/container';
import { OlderFormPanel } from './olderFormPanel';

/**
 * The part after "LBL_" is the id of a member, so AMT is labelled "Amount".
 */
const texts = {
  LBL_AMT: 'Amount',
  LBL_DAY: 'Day',
  LBL_MEMO: 'Memo',
  LBL_SENT: 'Sent',
  LBL_TOWN: 'Town',
  LBL_NOTE: 'Note',
  LBL_BOTH: 'Road &amp; rail',
  LBL_FEES: 'Fees &amp; taxes',
};

/** Draws a form with these fields on the page of a test. */
export function drawOlderForm(...items: Item[]) {
  VRB.addBundle('deal', texts);
  const panel = new OlderFormPanel({
    bundleKey: 'deal',
    items,
    width: 600,
    renderTo: document.body,
  });
  return {
    panel,
    form: panel.getForm(),
    // The cast is unchecked, so the caller must name the right type.
    member: <Found>(id: string) => byId(id) as unknown as Found,
  };
}
