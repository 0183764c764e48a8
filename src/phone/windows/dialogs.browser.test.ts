/*
 * Drives dialogs, error messages and form windows in a real browser, with clicks and keys as a
 * user would send them. A test opens a window, taps buttons by their item id, and then counts the
 * windows under the foot of the page or reads the calls of its handlers. The page is built anew
 * before a test, but the list of open windows lives in the modal manager, so the windows are
 * closed there afterwards.
 */
import 'templates:jqtbs_UITEMPLATES';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { Dialog } from './dialog';
import { modalManager } from './modalManager';
import { FormWindow } from './window';

const windows = () => document.querySelectorAll('#FOOTER_DIV > .modal');
const find = (selector: string) => document.querySelector<HTMLElement>(`#FOOTER_DIV ${selector}`);
/**
 * The cast hides a missing button: the click then gets null and the test fails here.
 */
const tap = (itemId: string) => userEvent.click(find(`[data-item-id="${itemId}"]`) as Element);

beforeEach(() => {
  document.body.innerHTML = '<div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  VRB.addBundle(VRB.getFWBundleKey(), {});
  preferences.setLoadCompiledTemplate(true);
  vq.templateManager.reInitIsJsFile();
  // Answers a request for markup at once, so a window is in the page as soon as show() returns.
  // The counts right after it rely on that.
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
});

afterEach(() => {
  // A new body would not empty the manager's list, and the next window would not get number 1.
  // Closing replaces that list with a filtered copy, so the loop over the old one skips nothing.
  for (const one of modalManager.getOpenWindows()) one.hideModal();
});

it('a dialog stays until a handler closes it, or a button without one', async () => {
  const [okHandler, cancelHandler] = [vi.fn(), vi.fn()];
  const question = new vq.Dialog({
    dialogType: 'WARNING',
    title: 'Decline &amp; close',
    message: 'Sure?',
    okHandler,
    cancelHandler,
  });
  question.show();
  await tap('dialogBtnCancel');
  await tap('dialogBtnOk');
  // Both handlers run with the dialog as this, and neither tap closes it. The title is read as
  // markup, so its entity shows as a plain ampersand in the name.
  expect([cancelHandler.mock.contexts, okHandler.mock.contexts]).toEqual([[question], [question]]);
  expect(page.getByRole('dialog', { name: 'Decline & close' }).element()).toBeVisible();
  question.close();
  expect(windows()).toHaveLength(0);

  new Dialog({ dialogType: 'ERROR', title: 'Error', message: 'No answer' }).show();
  await tap('dialogBtnOk');
  expect(windows()).toHaveLength(0);
});

it('a double tap does not answer the question that opens under the finger', async () => {
  const second = vi.fn();
  const [title, message] = ['Delete', 'Sure?'];
  const ask = () => new Dialog({ title, message, okHandler: second }).show();
  // The first click closes the message, and its callback opens the question at once. The second
  // click then meets the question: its handler has 0 calls and 1 window stays. A separate tap
  // afterwards counts.
  showDialog({ dialogType: 'MESSAGE', title, message }, ask);
  await userEvent.dblClick(find('[data-item-id="dialogBtnOk"]') as Element);
  expect([second.mock.calls.length, windows().length]).toEqual([0, 1]);
  await tap('dialogBtnOk');
  expect(second).toHaveBeenCalledOnce();
});

it('tells an error of several widgets once, until the user has closed it', async () => {
  showErrorWin('No connection');
  showErrorWin('No connection');
  expect(windows()).toHaveLength(1);
  await tap('dialogBtnOk');
  showErrorWin('No connection');
  expect(windows()).toHaveLength(1);
});

it('cleans a message, and keeps what screens look for in it', () => {
  const message = `
    <a href="https://example.org" target="_blank">x</a><img src="x" onerror="window.hit = 1">
    <input class="userOTP"><button id="verify" otp_reference="7" data-btn-id="eVerify">Verify</button>`;
  new Dialog({ message }).show();
  const text = find('.vq-modal__text');
  expect(text?.querySelector('[onerror]')).toBeNull();
  expect(text?.querySelector('a[target=_blank]')?.getAttribute('href')).toBe('https://example.org');
  // Scripts find these elements by class, id and attributes of their own, so the cleaning must
  // keep them and their order as siblings.
  expect(text?.querySelector('.userOTP ~ #verify[otp_reference="7"][data-btn-id]')).not.toBeNull();
});

it.each([
  ['dialog', (message: string | HTMLElement) => new Dialog({ message }).show()],
  ['window', (modalContent: string | HTMLElement) => new vq.lib.modalwindow({ modalContent })],
])('a %s cleans a text, but not an element', (_, open) => {
  const markup = '<form><button data-zav-do="receipt">Go</button></form>';
  const kept = () => document.querySelectorAll('.modal form, .modal [data-zav-do]');
  open(markup);
  expect(kept()).toHaveLength(0);
  // The first window is still open but adds nothing to the count, so the 2 are the form and the
  // button of this element.
  open(Object.assign(document.createElement('div'), { innerHTML: markup }));
  expect(kept()).toHaveLength(2);
});

it('a window shows its items, and its buttons get the window itself', async () => {
  const form = document.createElement('form');
  const [handler, shown] = [vi.fn((opened: FormWindow) => opened.setTitle('Sent')), vi.fn()];
  const config = { title: 'T', items: form, message: 'no', bbar: [{ text: 'Submit', handler }] };
  const opened = new vq.Window(config);
  opened.show(shown);
  expect(shown.mock.contexts).toEqual([opened]);
  expect(find('.modal-content')?.contains(form)).toBe(true);
  await tap('dialogWindowSubmit');
  expect(handler.mock.contexts).toEqual([opened]);
  // The pattern covers the whole text: the title that the handler has set, the default button,
  // then the caller's. The message "no" is missing, since items take its place.
  expect(find('.modal-content')?.textContent).toMatch(/^\s*Sent\s+Cancel\s*Submit\s*$/);

  new FormWindow({ title: 'Next', closePrevModal: true }).show();
  // The previous window closes first, which sets the highest number back to 0, so the new one is
  // number 1 again.
  expect([windows().length, find('.modal')?.dataset.itemId]).toEqual([1, 'modal-1']);
  await tap('dialogBtnCancel');
  expect(windows()).toHaveLength(0);
});

it.each([
  [true, 0],
  [false, 1],
])(
  'with the close button %s, the escape key leaves %s windows with a field',
  async (closeInd, left) => {
    const [items, handler] = [document.createElement('input'), vi.fn()];
    const bbar = [{ text: 'Submit', handler }];
    // Submit is the only button here, yet Escape must not press it: what stands in a field would
    // be sent unasked.
    new FormWindow({ items, closeInd, hideDefaultButton: true, bbar }).show();
    await userEvent.keyboard('{Escape}');
    expect([windows().length, handler.mock.calls.length]).toEqual([left, 0]);
  },
);

it('the escape key presses the only button of a message that has to be answered', async () => {
  const okHandler = vi.fn();
  new Dialog({ message: 'Sent', closeInd: false, okHandler }).show();
  await userEvent.keyboard('{Escape}');
  expect(okHandler).toHaveBeenCalledOnce();
});
