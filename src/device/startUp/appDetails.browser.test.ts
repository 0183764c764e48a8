import { beforeEach, expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { zavUserDetails } from './appDetails';

beforeEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
  vi.spyOn(page, 'open').mockImplementation(() => {});
  Reflect.deleteProperty(vq, 'zav');
  Reflect.deleteProperty(vq, 'userDetails');
});

it('fills the records that screens hold already', () => {
  const user = { theme: 'own' };
  const globals = {};
  Object.assign(vq, { userDetails: user, zav: { globals } });
  zavUserDetails({
    userDetails: { firstName: 'First', hasOrders: 'true', slrDisabledInd: 'true' },
    globals: { K: 'V' },
    sysProdTrend: [1],
    isProfileUpdateFlag: 'false',
    sellerHomeData: 'none',
  });
  expect(user).toMatchObject({ theme: 'own', firstName: 'First' });
  expect(globals).toMatchObject({
    K: 'V',
    userName: 'First',
    slrDisabledInd: true,
    slrFlaggedInd: false,
  });
  expect(vq.zav).toMatchObject({
    hasOrders: true,
    isProfileUpdateFlag: false,
    sysProd6MonthTrend: [1],
    sellerHomeData: Number.NaN,
  });
});

it.each([undefined, null])('takes an answer without details: %s', (details) => {
  zavUserDetails(details);
  expect(vq.zav).toMatchObject({
    hasOrders: false,
    orderPaymentStatus: 'null',
    globals: { slrWatchlistInd: false },
  });
});

it.each([
  ['#WORKSPACE_ID=A&x=', '#WORKSPACE_ID=A&x='],
  ['VQHome.html#WORKSPACE_ID=A', '#WORKSPACE_ID=A'],
  ['https://evil.test/VQHome.html#WORKSPACE_ID=A', undefined],
  ['//evil.test#a=b', undefined],
  ['#', undefined],
  ['', undefined],
])('a deep link "%s" opens %s', (link, route) => {
  const keys = { IWS: link, post_id: '1', incId: '2', filterType: '3', contract_number: '4' };
  Object.assign(localStorage, keys);
  zavUserDetails();
  expect(vi.mocked(page.open).mock.calls).toEqual(route ? [[route]] : []);
  const told = { qevPostId: '1', buyerIncId: '2', buyerFilterType: '3', contractNo: '4' };
  const { qevPostId, buyerIncId, buyerFilterType, contractNo } = vq.zav;
  expect({ qevPostId, buyerIncId, buyerFilterType, contractNo }).toEqual(route ? told : {});
  expect(localStorage).toHaveLength(0);
});
