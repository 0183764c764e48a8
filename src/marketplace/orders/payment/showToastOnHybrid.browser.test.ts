/*
 * Hands payment results to the operation and checks the address, the search and the leaving of a
 * form. A replaced hash manager records the address without navigating. Session values and the
 * registered list handlers are shared between the tests, so one that depends on a value sets or
 * removes it first.
 */
import { expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import { holdStep } from '#kit/leaving/leavingFixture';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { getGlobal, removeGlobal, setGlobal } from '../../common/session/sessionValues';
import '../../common/session/userDetails';
import { setSearchHook } from '../controls/searchOrders';
import { showToastOnHybrid } from './showToastOnHybrid';

const text = (message: string) => encodeURIComponent(message);

// The columns are status, message and banner kind, then the expected message and kind.
// "Too%20late" is already encoded and must not become "Too%2520late". Without a kind, "Fail" gives
// "danger" and another status "success", and an empty message gets the usual text for that kind.
it.each([
  ['Fail', 'Too%20late', 'warning', 'Too%20late', 'warning'],
  ['SUCCESS', '', '', text('The order status has been changed successfully!'), 'success'],
  ['Fail', null, null, text(VRB.getFWBundleValue('SYSERROR')), 'danger'],
])('the list never tells the result of an earlier payment: %s, %s, %s', (...row) => {
  const [paymentStatus, paymentMessage, alertClass, message, status] = row;
  const setHash = vi.fn();
  replace(vq, 'HashManager', standIn({ setHash }));
  showToastOnHybrid(encode([{ paymentStatus, paymentMessage, alertClass }]));
  expect(setHash.mock.calls).toEqual([[{ WORKSPACE_ID: 'ORDERS_WS', message, status }]]);
});

it('the list still shows the order that was searched for and paid', () => {
  replace(vq, 'HashManager', standIn({ setHash: vi.fn() }));
  setSearchHook('ORDERS_APP', '0059');
  setGlobal('orderListing_pageNo', '2');
  showToastOnHybrid(encode([{ paymentStatus: 'SUCCESS' }]));
  // Asks the list's own handler for its parameters, as they show whether both the search and page
  // 2 survived the return.
  const request = VWEH.getHandler('ORDERS_APP', VWEC.EXTRA_PARAMS_HDLR)?.({});
  expect(request).toMatchObject({ FILTER1_VALUE_TXT: '0059', currentPage: '2' });
});

it('a form that the user fills in beside the payment page is not left unasked', () => {
  const setHash = vi.fn();
  replace(vq, 'HashManager', standIn({ setHash }));
  // The tests above have set this value, which would hide a premature change here.
  removeGlobal('displayPaymentToast');
  const agree = holdStep();
  // The step is held, so neither the address nor the session value may change until the user
  // agrees.
  showToastOnHybrid(encode([{ paymentStatus: 'Fail' }]));
  // Otherwise the user, who stays, would read the result of an earlier payment after a step back to that.
  expect([setHash.mock.calls, getGlobal('displayPaymentToast')]).toEqual([[], null]);
  agree();
  expect([setHash.mock.calls.length, getGlobal('displayPaymentToast')]).toEqual([1, 'true']);
});
