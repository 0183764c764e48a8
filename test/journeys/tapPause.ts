import { setTimeout } from 'node:timers/promises';
import type { Locator, Page } from 'playwright-core';

/**
 * In milliseconds. The app takes two taps at one point for a double tap and ignores the second, unless this much time
 * passes between them. The same holds for two presses of one key.
 */
export const tapPause = 450;

/** Waits until the buttons of a new dialog take a key, as a reader does. A click waits by itself. */
export async function readDialog(page: Page): Promise<void> {
  const isRead = () =>
    !document
      .getAnimations()
      .some((animation) => (animation as CSSAnimation).animationName === 'unread-answer');
  await page.waitForFunction(isRead);
}

export type Press = 'tap' | 'click';

let latest = 0;

/** Presses with a pause like a user. Without it the app would take two presses for a double tap. */
export async function pressInTurn(control: Locator, press: Press): Promise<void> {
  await setTimeout(Math.max(latest + tapPause - Date.now(), 0));
  await control[press]();
  latest = Date.now();
}
