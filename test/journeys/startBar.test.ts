/*
 * Holds back the answer to `INIT` to see the start bar come and, after the release, go.
 */
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from './app';

it.each(['seller1', 'desk1', 'touch1', 'web1'])(
  'the page shows %s that the app is on its way until the first screen is there',
  async (user) => {
    const app = await openApp();
    onTestFinished(app.close);
    // Held before the start, as the bar could otherwise vanish unseen.
    const answer = app.server.hold({ module: 'INIT' });
    await app.startAtHome({}, '', user);
    const bar = app.page.locator('#START_BAR');
    await bar.waitFor();
    answer();
    await bar.waitFor({ state: 'detached' });
    expect(app.errors).toEqual([]);
  },
);
