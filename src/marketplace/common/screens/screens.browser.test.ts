/*
 * Checks the banner, the app's head and foot, and the launch of the incidents in a real browser.
 * Each test starts from the same small page, and the spies and timers are reset after it. The
 * modules act through shared objects such as the message bus and `vq`, so the tests drive them
 * through these too.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { zavUserDetails } from '#device/startUp/appDetails';
import { $ } from '#kit/document/jquery';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { widgets } from '#workspace/widgets/widgets';
import { showSuccessMessage } from './banner';
import { isInIframe } from './frame';
import './incidents';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

beforeEach(() => {
  document.body.innerHTML = `
    <div id="HEADER_DIV">head</div><div id="div_0"><p>list</p></div>
    <div id="FOOTER_DIV"><p class="footer-main">foot</p></div>`;
});

it.each([
  [undefined, undefined, 'alert-success', 'The order status has been changed successfully!'],
  ['<b>Paid</b>', 'success', 'alert-success', '<b>Paid</b>'],
  ['', 'danger"><img src=x>', 'alert-dangerimgsrcx', 'Sorry.'],
])('the banner for %o, %o', async (text, kind, mark, shown) => {
  // Every other key has an empty text, so the close button falls back to the label 'Close', by
  // which the test finds it below.
  const textOf = (key: string) => (key === 'SYSERROR' ? 'Sorry.' : '');
  vi.spyOn(VRB, 'getFWBundleValue').mockImplementation(textOf);
  showSuccessMessage('An earlier message');
  // This one has to replace the earlier banner, or closing it would leave more than the list
  // behind.
  showSuccessMessage(text, kind);
  const banner = document.querySelector('#div_0')?.firstElementChild;
  expect(banner?.querySelector('span')?.textContent).toBe(shown);
  // Characters other than letters, digits and hyphens are dropped from the kind, so 'danger"><img
  // src=x>' ends up as the single class 'alert-dangerimgsrcx'.
  expect(banner?.querySelector('.alert')?.classList).toContain(mark);
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(document.querySelector('#div_0')?.innerHTML).toBe('<p>list</p>');
});

it('the widget for messages only shows while it has one', async () => {
  const host = $('<div id="messages" hidden><div data-content="empty_content">Wait</div></div>');
  host.appendTo('#div_0');
  const widget = {
    show: () => host.prop('hidden', false),
    hide: () => host.prop('hidden', true),
    widgetObject: { widgetDOM: host },
  };
  vi.spyOn(widgets, 'getWidget').mockReturnValue(widget as never);
  showSuccessMessage('Paid');
  await expect.element(page.getByText('Paid')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(host.prop('hidden')).toBe(true);
});

it.each([
  ['ORDERS_WS', 'seller', true],
  ['SELLER_ADMIN_WS', 'seller', false],
  ['INCIDENT_WS', 'seller', true],
  ['INCIDENT_WS', 'Buyer', false],
])('%s shows the head and the foot to a %s: %s', (CURRENT_WORKSPACE_ID, userType, isShown) => {
  vi.useFakeTimers();
  // The tests themselves run in a frame.
  vi.spyOn(window, 'self', 'get').mockReturnValue(window.top as never);
  // The type has to be known before the switch is published, since INCIDENT_WS hides the frame for
  // a buyer or an admin, in any letter case.
  zavUserDetails({ userDetails: { userType } });
  const isVisible = (selector: string) => document.querySelector(selector)?.checkVisibility();
  MessageBus.publish('onWorkspaceSwitch', { CURRENT_WORKSPACE_ID });
  // The head changes at once, but the foot waits for a timer of 200 ms, so it is still visible
  // here in every case.
  expect([isVisible('#HEADER_DIV'), isVisible('.footer-main')]).toEqual([isShown, true]);
  vi.advanceTimersByTime(200);
  expect(isVisible('.footer-main')).toBe(isShown);
});

it('knows that another page shows this one', () => {
  expect(isInIframe()).toBe(true);
});

it('opens the incidents in place of the window on top', () => {
  const hideModal = vi.fn();
  const launch = vi.fn();
  vq.launch = launch;
  replace(vq.lib, 'modalmgr', standIn({ getActiveModalWindow: () => ({ hideModal }) }));
  vq.zav.launchIncidentPage();
  // The ampersand is encoded as %26, or it would end the value of `incdId` after 'I'.
  vq.zav.launchIncidentById('I&7');
  // Set between the calls, so the same function now opens a widget instead of the workspace.
  zavUserDetails({ globals: { IMSEPERATION: 'Y' } });
  vq.zav.launchIncidentPage();
  expect(hideModal).toHaveBeenCalledTimes(3);
  expect(launch.mock.calls).toEqual([
    [{ workspaceId: 'INCIDENT_WS' }],
    [{ workspaceId: 'INCIDENT_WS&incdId=I%267' }],
    [{ widgetId: 'SELLER_INCIDENT_WGT', width: '90%' }],
  ]);
});
