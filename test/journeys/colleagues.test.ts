/*
 * Signs users on in turn in one desktop-sized browser; the seller returns after the office user,
 * so a template left over from either would show.
 */
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from './app';

it('users of one browser get the screens for their devices, in turn', async () => {
  const wide = { width: 1280, height: 800 };
  const app = await openApp({}, { viewport: wide, screen: wide });
  onTestFinished(app.close);
  const { page, startAtHome, errors } = app;
  // Only the desktop's template has this button.
  const track = page.getByRole('button', { name: 'Track' }).first();
  for (const [user, isAtDesk] of [
    ['seller1', false],
    ['office1', true],
    ['seller1', false],
  ] as const) {
    await startAtHome({}, '#WORKSPACE_ID=ORDERS_WS', user);
    // The visibility check does not wait, so the tenth order must be there first.
    await page.locator('.zav-order').nth(9).waitFor();
    expect(await track.isVisible(), user).toBe(isAtDesk);
  }
  expect(errors).toEqual([]);
});
