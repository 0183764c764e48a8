import { setTimeout } from 'node:timers/promises';
import type { Locator } from 'playwright-core';

/** The app takes two taps at one place for a double one, and leaves out the second, unless so many milliseconds pass. */
export const tapPause = 450;

export type Press = 'tap' | 'click';

let latest = 0;

/** Nobody presses as fast as a test does, which the app would take for a double tap. */
export async function pressInTurn(control: Locator, press: Press): Promise<void> {
  await setTimeout(Math.max(latest + tapPause - Date.now(), 0));
  await control[press]();
  latest = Date.now();
}
