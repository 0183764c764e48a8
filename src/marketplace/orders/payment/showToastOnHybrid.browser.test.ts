import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import '../../common/session/userDetails';
import { showToastOnHybrid } from './showToastOnHybrid';

const text = (message: string) => encodeURIComponent(message);

it.each([
  ['Fail', 'Too%20late', 'warning', 'Too%20late', 'warning'],
  ['SUCCESS', '', '', text('The order status has been changed successfully!'), 'success'],
  ['Fail', null, null, text(VRB.getFWBundleValue('SYSERROR')), 'danger'],
])('the list never tells the result of an earlier payment: %s, %s, %s', (...row) => {
  const [paymentStatus, paymentMessage, alertClass, message, status] = row;
  const setHash = vi.fn();
  replace(vq, 'HashManager', standIn({ setHash }));
  showToastOnHybrid({ paymentStatus, paymentMessage, alertClass });
  expect(setHash.mock.calls).toEqual([[{ WORKSPACE_ID: 'ORDERS_WS', message, status }]]);
});
