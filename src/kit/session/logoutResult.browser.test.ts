/*
 * Follows the goodbye dialog through three attempts to leave the page, counting calls of close on
 * the dialog's prototype.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { PlainDialog } from '#core/dialogs/dialog';
import { showGoodbye } from './logoutResult';

it('the goodbye stays until its user has chosen to stay on the page, and closes only once', async () => {
  const close = vi.spyOn(PlainDialog.prototype, 'close');
  onTestFinished(() => close.mockRestore());
  /** Begins to leave the page. The user stays if another firm's page asks. */
  const leave = async (isAsked: boolean) => {
    const event = document.createEvent('BeforeUnloadEvent');
    // The event has to be cancelable, or preventDefault would leave no trace on it and an attempt
    // with a question would look like one without.
    event.initEvent('beforeunload', false, true);
    if (isAsked) event.preventDefault();
    dispatchEvent(event);
    await new Promise((resolve) => setTimeout(resolve));
    return close.mock.calls.length;
  };
  showGoodbye('success');
  expect(await leave(false)).toBe(0);
  expect(await leave(true)).toBe(1);
  expect(await leave(true)).toBe(1);
});
