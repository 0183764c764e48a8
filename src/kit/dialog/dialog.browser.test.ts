/*
 * Drives the dialog in a real browser, both as vq.Dialog and as the imported class. The setup
 * empties the page down to the footer element that receives the dialog, so a query there finds
 * what the running test has opened.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../../www/styles/app.css';
import '../../../www/styles/kit.css';
import { vq } from '../../core/root';
import { VRB } from '../../core/texts/resourceBundle';
import { MessageDialog } from './dialog';

beforeEach(() => {
  document.body.innerHTML = '<div id="FOOTER_DIV"></div>';
  // The encoded ampersand tests that a label becomes plain text, since the button must read "Ja &
  // los".
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_YES: 'Ja &amp; los' });
});

afterEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), {});
});

const dialog = () => document.querySelector('#FOOTER_DIV [role=dialog]');
const buttons = () =>
  [...(dialog()?.querySelectorAll('button') ?? [])].map((one) => one.textContent);

// The first row gives no style, so the dialog falls back to a lone OK button.
it.each([
  ['ERROR', undefined, ['OK'], 'okHandler'],
  ['ERROR', 'OK_CANCEL', ['Cancel', 'OK'], 'cancelHandler'],
  ['USERDEFINED', 'YES_NO', ['No', 'Ja & los'], 'noHandler'],
])('%s %s offers %j, and escape stands for the first', async (type, dialogStyle, labels, first) => {
  const handler = vi.fn();
  const config = {
    dialogType: type,
    dialogStyle,
    title: 'Order',
    message: 'Sure?',
    [first]: handler,
  };
  const question = new vq.Dialog(config);
  question.show();
  expect(buttons()).toEqual(labels);
  await userEvent.keyboard('{Escape}');
  // One call, with the dialog as its context because the config has no scope.
  expect(handler.mock.contexts).toEqual([question]);
  // A handler of the caller's own replaces the default that closes, so the dialog is still there.
  expect(dialog()).not.toBeNull();
  question.close();
  expect(dialog()).toBeNull();
});

it('cleans a message, shows an element as it is, and closes by a button without a handler', async () => {
  // The image would set window.hit if its error handler outlived the cleaning, which the last
  // expectation checks.
  const message = '<b>Size &amp; type</b><img src=x onerror="window.hit = 1">';
  new vq.Dialog({ dialogType: 'MESSAGE', title: 'Order', message }).show();
  expect(dialog()?.querySelector('b')?.textContent).toBe('Size & type');
  await userEvent.click(page.getByText('OK'));
  expect(dialog()).toBeNull();
  const field = document.createElement('input');
  const form = new MessageDialog({ dialogType: 'MESSAGE', title: 'Picture', message: field });
  form.show();
  expect(dialog()?.contains(field)).toBe(true);
  form.close();
  expect(window).not.toHaveProperty('hit');
});
