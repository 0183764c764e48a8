/*
 * Runs the utilities in a real browser, mostly through `vq.jsutil` as scripts call them, because
 * help pages need real requests and cut texts need real measuring. Each binding supplies its own
 * way to open windows and to log out, so mocks stand in for both.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { helpHandler } from './helpPages';
import './utilities';

const openNewWindow = vi.fn();

// The mock is shared by all tests, so its calls are cleared before each one. Otherwise a window
// opened earlier would count in the next test.
beforeEach(() => {
  openNewWindow.mockClear();
  vq.openNewWindow = openNewWindow;
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setPrimaryLang('en_US');
});

const pages = '/fulfilment/help_files/en_US';

// An error status and a dropped connection both lead to the page for missing ones, because the
// request's failure is turned into `false`.
test.each([
  ['there', { body: '<html><body>Help</body></html>' }, 'ORDERS_Help.htm'],
  ['missing', { status: 404 }, 'UnderConstruction.html'],
  ['out of reach', { drop: true }, 'UnderConstruction.html'],
])('a help page that is %s', async (_, reply, opened) => {
  await commands.answerRequests(`${pages}/ORDERS_Help.htm`, { contentType: 'text/html', ...reply });
  vq.jsutil.helpHandler('ORDERS_Help.htm');
  // The call above is not awaited, and the window opens only after the answer has arrived.
  await vi.waitFor(() => expect(openNewWindow).toHaveBeenCalledOnce());
  const features =
    'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=yes,resizable=yes,' +
    `border=thin,top=150,left=130,width=${screen.availWidth - 230},height=${screen.availHeight - 240}`;
  expect(openNewWindow).toHaveBeenCalledWith(`${pages}/${opened}`, 'helpwin', features);
});

test('a help page that answers after the user has gone to another workspace stays shut', async () => {
  await commands.answerRequests(`${pages}/LATE_Help.htm`, {
    contentType: 'text/html',
    body: 'Help',
  });
  const WORKSPACES = ['SHOP', 'NEXT'].map((WORKSPACE_ID) => ({ WORKSPACE_ID, WD_CHANNEL_ID: 'A' }));
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES });
  workspaceMetadata.setCurrentWorkspaceId('SHOP');
  // The handler notes the workspace `SHOP` before its first wait. The switch to `NEXT` follows
  // while the request is still open, so the two differ when the answer comes.
  const asked = helpHandler('LATE_Help.htm');
  workspaceMetadata.setCurrentWorkspaceId('NEXT');
  await asked;
  expect(openNewWindow).not.toHaveBeenCalled();
});

// No request is made without a name, so the handler reaches the window without waiting, and the
// test can check it in the same step.
test('without a file name the page for missing ones opens at once', () => {
  vq.jsutil.helpHandler();
  expect(openNewWindow.mock.lastCall?.[0]).toBe(`${pages}/UnderConstruction.html`);
});

test('a text that is too wide is cut', () => {
  const text = 'Payment of contract 4711';
  const cut = vq.jsutil.getText(text, 100);
  // The pattern wants exactly two full stops at the end, with some other character before them.
  expect(cut).toMatch(/^Payment.*[^.]\.\.$/);
  expect(cut.length).toBeLessThan(text.length);
  // Apart from the two stops, the result has to be an unchanged beginning of the text.
  expect(text.startsWith(cut.slice(0, -2))).toBe(true);
  expect(vq.jsutil.getText(text, 1000)).toBe(text);
  expect(vq.jsutil.getText(null, 10)).toBe('');
});

test('a form item takes its texts from the nearest bundle', () => {
  const { getBundleKey, getTextFromBundle } = vq.jsutil;
  const getFormPanel = () => ({ bundleKey: 'orders' });
  expect(getBundleKey({ bundleKey: 'own', getFormPanel })).toBe('own');
  // An empty key counts as missing, so the form panel's bundle is used.
  expect(getBundleKey({ bundleKey: '', getFormPanel })).toBe('orders');
  expect(getBundleKey({ getFormPanel: () => null })).toBe(VRB.getFWBundleKey());
  expect(getBundleKey({})).toBe(VRB.getFWBundleKey());

  VRB.addBundle('orders', { LBL_PAY: 'Pay' });
  // The bundle `own` has no such text, so the fallback supplies it. Without a fallback, the key
  // itself comes back.
  expect(getTextFromBundle('own', 'LBL_PAY', 'orders')).toBe('Pay');
  expect(getTextFromBundle('own', 'LBL_PAY')).toBe('LBL_PAY');
});

test('the session ends in the way of the binding', () => {
  const { jsutil } = vq;
  // The function is looked up at each call, so one that is set after loading still takes effect.
  vq.logoutUser = vi.fn();
  jsutil.logoutUser();
  expect(vq.logoutUser).toHaveBeenCalledOnce();
  // The flag belongs to the module and begins as true. It is not reset after this test.
  expect(jsutil.getLogoutPiggybackFlag()).toBe(true);
  jsutil.setLogoutPiggybackFlag(false);
  expect(jsutil.getLogoutPiggybackFlag()).toBe(false);
  workspaceMetadata.setControllerUrl('/controller');
  expect(jsutil.getController()).toBe('/controller');
});
