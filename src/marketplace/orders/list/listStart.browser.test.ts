import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { appDetailsSettled, markAppDetailsRequested } from '#device/startUp/detailsRequest';
import '../../common/session/partnerPages';
import { userDetails } from '../../common/session/userDetails';
import { zav } from '../../common/zav';
import { startList } from './listStart';

const start = () => startList({ WIDGET_ID: 'ORDERS_APP', elem: document.body });

beforeEach(() => {
  document.body.innerHTML = '<div id="div_0"></div>';
  sessionStorage.clear();
});

it('sellers are asked to complete their profile, once it is known who they are', async () => {
  const open = vi.fn();
  Object.assign(vq.zav, { isProfileUpdateFlag: true, redirectToPartner: open });
  start();
  await appDetailsSettled();
  expect(document.querySelector('dialog')).toBeNull();
  const settle = markAppDetailsRequested();
  start();
  userDetails.setDetails({ userType: 'SELLER' });
  settle();
  await expect.element(page.getByText('It seems your profile is not updated')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(open.mock.calls).toEqual([['NT_EDIT_PROFILE']]);
  expect(document.querySelector('dialog')).toBeNull();
  vq.zav.isProfileUpdateFlag = false;
});

it('the result of signing after a payment shows once', () => {
  const hash = { proceedToEsign: 'Y', message: 'Not%20signed %FF', status: 'failure' };
  replace(vq, 'HashManager', standIn({ getHashData: () => hash }));
  zav.proceedToEsign = true;
  start();
  start();
  const banners = [...document.querySelectorAll('#div_0 .alert-danger span')];
  expect(banners.map(({ textContent }) => textContent)).toEqual(['Not signed %FF']);
});

it('only a user who has looked at the services gets their list in place of the goods', () => {
  const started = vi.fn();
  vq.lib.app = standIn(
    class {
      constructor({ WIDGET_ID }: { WIDGET_ID?: string }) {
        started(WIDGET_ID);
      }
    },
  );
  const elem = document.querySelector('div') as HTMLElement;
  startList({ WIDGET_ID: 'ORDERS_APP', elem });
  startList({ WIDGET_ID: 'SERVICES_APP', elem });
  expect(started).not.toHaveBeenCalled();
  startList({ WIDGET_ID: 'ORDERS_APP', elem });
  expect(started.mock.calls).toEqual([['SERVICES_APP']]);
});
