import { setTimeout } from 'node:timers/promises';
import type { Locator } from 'playwright-core';

/**
 * In milliseconds. The app takes two taps at one point for a double tap and ignores the second, unless this much time
 * passes between them. The same holds for two presses of one key.
 */
export const tapPause = 450;

/** In milliseconds. The buttons of a dialog take no key before, since nobody can have read it. A click waits by itself. */
export const readingPause = 500;

export type Press = 'tap' | 'click';

let latest = 0;

/** Presses with a pause like a user. Without it the app would take two presses for a double tap. */
export async function pressInTurn(control: Locator, press: Press): Promise<void> {
  await setTimeout(Math.max(latest + tapPause - Date.now(), 0));
  await control[press]();
  latest = Date.now();
}
