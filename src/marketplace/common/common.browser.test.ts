/*
 * Checks in a real browser what marketplace pages rely on: template helpers that read texts and
 * configured values, and head controls whose data attributes name an operation and its argument.
 * The imports without names load the helpers and operations for their side effects.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../core/dialogs/dialog';
import { vq } from '../../core/root';
import { VRB } from '../../core/texts/resourceBundle';
import { zavUserDetails } from '../../device/startUp/appDetails';
import { compile } from '../../workspace/templates/engine';
import './headOperations';
import './templateHelpers';

beforeEach(() => {
  zavUserDetails({ globals: { LISTOFBIDS: 'https://bids.test/?a=1&b=2' } });
});

it('templates read the texts and the values of the marketplace', () => {
  VRB.addBundle('fulfilment', { BIDS_RA: 'Bids &amp; auctions' });
  const template = compile(
    `<a href="{{#getValueForKey key}}{{/getValueForKey}}">{{getBundleValue "fulfilment" "BIDS_RA"}}</a>`,
  );
  // The & of the address is escaped once for the attribute, and the text that already holds &amp;
  // is not escaped again.
  expect(template({ key: 'LISTOFBIDS' })).toBe(
    '<a href="https://bids.test/?a=1&amp;b=2">Bids &amp; auctions</a>',
  );
  // Objects inherit `toString`, so a lookup that accepts inherited names would put a function's
  // source into the link.
  expect(template({ key: 'toString' })).toContain('href=""');
});

it('the controls of the head run what the marketplace offers, or say that it is missing', async () => {
  const [redirectToPartner, launchBidsPage, logoutUser] = [vi.fn(), vi.fn(), vi.fn()];
  Object.assign(vq.zav, { redirectToPartner, launchBidsPage });
  vi.stubGlobal('logoutUser', logoutUser);
  document.body.innerHTML = `
    <button data-zav-do="partner" data-zav-arg="NT_EDIT_PROFILE">Profile</button>
    <button data-zav-do="bids" data-zav-arg="LISTOFBIDS">Bids</button>
    <button data-zav-do="logout">Log out</button>
    <button data-zav-do="incidents">Report</button>`;
  for (const name of ['Profile', 'Bids', 'Log out', 'Report']) {
    await userEvent.click(page.getByText(name));
  }
  expect(redirectToPartner.mock.calls).toEqual([['NT_EDIT_PROFILE']]);
  // The control names the key LISTOFBIDS, but the function gets the address stored under it, with
  // a plain &.
  expect(launchBidsPage.mock.calls).toEqual([['https://bids.test/?a=1&b=2']]);
  expect(logoutUser.mock.calls).toEqual([[]]);
  // The test offers no function for the report, so that click has to open a dialog.
  expect(document.querySelector('dialog')?.textContent).toContain('not available');
});
