/*
 * Checks what `startList` does before the rows arrive: it may ask sellers to complete their
 * profile, show the result of a payment once, or put the list chosen last in place of this one.
 * The details request, address data and workspace are replaced or driven by hand, so each test
 * decides what the app knows at the time of a start.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { appDetailsSettled, markAppDetailsRequested } from '#device/startUp/detailsRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { leaveRecord } from '#workspace/utilities/noteScreen';
import '../../common/session/partnerPages';
import { setGlobal } from '../../common/session/sessionValues';
import { userDetails } from '../../common/session/userDetails';
import { zav } from '../../common/zav';
import { startList } from './listStart';

const start = () => startList({ WIDGET_ID: 'ORDERS_APP', elem: document.body });

beforeEach(() => {
  document.body.innerHTML = '<div id="div_0"></div>';
  sessionStorage.clear();
});

// Three starts lead to one question. The first runs before the user is known as a seller, the
// second belongs to a screen that has been left, and only the third asks.
it('sellers are asked to complete their profile, once it is known who they are', async () => {
  const open = vi.fn();
  Object.assign(vq.zav, { isProfileUpdateFlag: true, redirectToPartner: open });
  start();
  await appDetailsSettled();
  expect(document.querySelector('dialog')).toBeNull();
  // Holds the second start at its wait for the user's details until `settle` is called.
  const settle = markAppDetailsRequested();
  start();
  userDetails.setDetails({ userType: 'SELLER' });
  // Only the list that the user comes back to asks.
  leaveRecord();
  settle();
  start();
  await expect.element(page.getByText('It seems your profile is not updated')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(open.mock.calls).toEqual([['NT_EDIT_PROFILE']]);
  // A question from the second start would still be open here, since only one was answered.
  expect(document.querySelector('dialog')).toBeNull();
  // `vq.zav` is shared, so the flag would make the starts in later tests ask too.
  vq.zav.isProfileUpdateFlag = false;
});

// The step is noted either in memory, which a reload loses, or in the session storage, which
// survives it.
it.each([
  ['on this page', () => (zav.proceedToEsign = true)],
  [
    'before the page for paying took the place of the app',
    () => setGlobal('proceedToEsign', 'true'),
  ],
])('the result of a payment %s shows once', (_, noteStep) => {
  // `%20` is decoded, but `%FF` is no valid UTF-8 and must stay as it is without an error.
  const hash = { proceedToEsign: 'Y', message: 'Not%20signed %FF', status: 'failure' };
  replace(vq, 'HashManager', standIn({ getHashData: () => hash }));
  noteStep();
  start();
  // The first start has cleared the note, so this one adds no second banner although the address
  // data is the same.
  start();
  const banners = [...document.querySelectorAll('#div_0 .alert-danger span')];
  expect(banners.map(({ textContent }) => textContent)).toEqual(['Not signed %FF']);
});

it('the orders open with the list chosen last, and in any other workspace each list stays', () => {
  const started = vi.fn();
  // Stands in for the class of the widgets, and records which list is created by a switch.
  vq.lib.app = standIn(
    class {
      constructor({ WIDGET_ID }: { WIDGET_ID?: string }) {
        started(WIDGET_ID);
      }
    },
  );
  const elem = document.querySelector('div') as HTMLElement;
  const workspace = vi
    .spyOn(workspaceMetadata, 'getCurrentWorkspaceId')
    .mockReturnValue('ORDERS_WS');
  // Nothing has been chosen yet, so the list falls back to its own id and stays.
  startList({ WIDGET_ID: 'ORDERS_APP', elem });
  setGlobal('ordersAppName', 'SERVICES_APP');
  // The choice of services is saved by now, but counts only in `ORDERS_WS`.
  workspace.mockReturnValue('USER_WS_1');
  startList({ WIDGET_ID: 'ORDERS_APP', elem });
  expect(started).not.toHaveBeenCalled();
  workspace.mockReturnValue('ORDERS_WS');
  startList({ WIDGET_ID: 'ORDERS_APP', elem });
  expect(started.mock.calls).toEqual([['SERVICES_APP']]);
});
