/*
 * Clicks links and buttons as templates write them, with the operation in `data-zav-do` and its
 * argument in `data-zav-arg`, and checks which function is called with what. The tests put their
 * own functions on `vq.zav` or the global object, which works because operations look these up at
 * each tap. `zavUserDetails` supplies the server's settings, and operations that need them wait
 * until the request for them has settled.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';
import './linkOperations';
import { showEventMessage } from './templateHelpers/activities';

it('links run what the marketplace offers, or say that its module has not loaded', async () => {
  const names = ['redirectToPartner', 'launchBidsPage', 'launchIncidentById', 'logoutUser'];
  const calls: unknown[][] = [];
  const operations = names.map((name) => [
    name,
    (...given: unknown[]) => calls.push([name, ...given]),
  ]);
  // The first three are looked up on `vq.zav`, while logging out calls a global function.
  Object.assign(vq.zav, Object.fromEntries(operations.slice(0, 3)));
  vi.stubGlobal('logoutUser', operations[3]?.[1]);
  zavUserDetails({
    globals: { LISTOFBIDS: 'https://bids.test/?a=1&b=2', NT_BID_DOMAIN: 'https://bids.test' },
  });
  // An argument may be a setting's key, as "LISTOFBIDS", or a plain value. "ra/7" is a path that
  // is added to the address under `NT_BID_DOMAIN`.
  document.body.innerHTML = `
    <button data-zav-do="partner" data-zav-arg="NT_EDIT_PROFILE">Profile</button>
    <button data-zav-do="bids" data-zav-arg="LISTOFBIDS">Bids</button>
    <a href="#" data-zav-do="incident" data-zav-arg="I-7">Incident</a>
    <a href="#" data-zav-do="bid" data-zav-arg="ra/7">Participate</a>
    <button data-zav-do="logout">Log out</button>
    <button data-zav-do="receipt" data-zav-arg="CN&1">Receipt</button>
    <button data-zav-do="respond" data-zav-arg="I-7">Reply</button>`;
  const receipt = vi.fn();
  vi.stubGlobal('downloadPaymentReceipt', receipt);
  // The clicks go one by one, since an operation that waits for settings is dropped if another
  // such tap overtakes it.
  for (const name of [
    'Profile',
    'Bids',
    'Incident',
    'Participate',
    'Log out',
    'Receipt',
    'Reply',
  ]) {
    await userEvent.click(page.getByText(name));
  }
  expect(calls).toEqual([
    ['redirectToPartner', 'NT_EDIT_PROFILE'],
    ['launchBidsPage', 'https://bids.test/?a=1&b=2'],
    ['launchIncidentById', 'I-7'],
    ['redirectToPartner', 'https://bids.test/ra/7'],
    ['logoutUser'],
  ]);
  // The number is encoded, so its "&" arrives as "%26" and does not start a new query field.
  expect(receipt.mock.calls).toEqual([['/fulfilment/fds?contractNumber=CN%261']]);
  // Nothing has defined `respondToSCN` here, so the tap on "Reply" ends in a message instead of a
  // call.
  expect(document.querySelector('dialog')?.textContent).toContain('The system could not answer');
});

it('a link to another page waits for its address, and an impatient user gets one page', async () => {
  const openBids = vi.fn();
  vq.zav.launchBidsPage = openBids;
  zavUserDetails({ globals: { LISTOFBIDS: undefined } });
  // From here on the settings count as requested, and taps that need them wait until `endRequest`
  // is called.
  const endRequest = markAppDetailsRequested();
  document.body.innerHTML = '<button data-zav-do="bids" data-zav-arg="LISTOFBIDS">Bids</button>';
  const link = page.getByText('Bids');
  await userEvent.click(link);
  // Each tap takes the next number, and after the wait only the latest still matches, so the first
  // opens nothing.
  await userEvent.click(link);
  expect(openBids).not.toHaveBeenCalled();
  // The address must be there before the request ends, because the waiting tap reads it as soon as
  // it goes on.
  zavUserDetails({ globals: { LISTOFBIDS: 'https://bids.test' } });
  endRequest();
  await expect.poll(() => openBids.mock.calls).toEqual([['https://bids.test']]);
});

it("an activity's link runs the function that a screen has put in place of the usual one, also by key", async () => {
  const launch = vi.fn();
  vi.stubGlobal('launchOrderDetails', launch);
  // The third field of the record holds the order's number, which the link shows as "#CN-7".
  document.body.innerHTML = String(
    showEventMessage('shipment_pending', 0, {
      data: { root: { record: [{}, {}, { VALUE: 'CN-7' }] } },
    } as never),
  );
  const link = page.getByRole('link', { name: '#CN-7' });
  await userEvent.click(link);
  // The click leaves the focus on the link, so Enter activates the same one.
  await userEvent.keyboard('{Enter}');
  // The function receives the link element itself and not an argument text, both by click and by
  // key.
  expect(launch.mock.calls).toEqual([[link.element()], [link.element()]]);
});
