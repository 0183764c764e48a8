/*
 * Measures how long the app takes to start, and prints a table of medians for a normal and a
 * slowed processor. `watchStart` runs inside the page on each load and fills the global
 * `startTimes`. `measure` reloads the page and reads that object back once the first list is
 * there, and `medians` repeats this at one processor speed. The watcher has to be added before the
 * app is opened.
 */
import type { Page } from 'playwright-core';
import { it } from 'vitest';
import { type App, openApp } from '../test/journeys/app';

const starts = 5;

/** Records the time of each moment, in milliseconds after the home page was opened. */
function watchStart(): void {
  const isThere = (selector: string) => document.querySelector(selector) !== null;
  // The names become the rows of the table, in this order. `measure` waits for "first list drawn"
  // by name.
  const moments: Record<string, () => unknown> = {
    'page ready': () => document.readyState !== 'loading',
    'preferences in': () => vq.systempreferences?.getFramework(),
    'start-up scripts run': () => VRB.getBundle('fulfilment') && vq.workspace?.metadata,
    // The next step is the module for screens.
    'sync done': () => isThere('script[src*="/VQ_READY-"]'),
    'viewport drawn': () => isThere('#workspaceContainer'),
    'first list drawn': () => isThere('.ws-list-row'),
  };
  // `NaN` stands for a moment that has not come. The first check that finds it writes the time,
  // and later checks leave it alone.
  const times = Object.fromEntries(Object.keys(moments).map((name) => [name, Number.NaN]));
  Object.assign(globalThis, { startTimes: times });
  setInterval(() => {
    // The conditions use both globals directly, and would throw before the app has defined them.
    if (!('vq' in globalThis && 'VRB' in globalThis)) return;
    for (const [name, hasCome] of Object.entries(moments)) {
      if (Number.isNaN(times[name]) && hasCome()) times[name] = Math.round(performance.now());
    }
  }, 4);
}

async function measure(page: Page): Promise<Record<string, number>> {
  await page.reload();
  await page.waitForFunction('startTimes["first list drawn"] > 0', undefined, { timeout: 60_000 });
  const times = await page.evaluate<Record<string, number>>('startTimes');
  // The wait covers only the first list, so another moment can still be `NaN` here and would spoil
  // the median.
  const missing = Object.keys(times).filter((name) => Number.isNaN(times[name]));
  if (missing.length > 0) throw new Error(`The start has no moment "${missing.join('", "')}".`);
  return times;
}

/**
 * With five values the index is 2, the middle one after sorting.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1];

async function medians({ page, context }: App, slowness: number) {
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  const times: Record<string, number>[] = [];
  for (let start = 0; start < starts; start += 1) times.push(await measure(page));
  return (moment: string) => median(times.map((one) => one[moment] as number));
}

it('starts the app', async () => {
  const app = await openApp({}, { hasTouch: true });
  await app.context.addInitScript(watchStart);
  await app.startAtHome();
  // This extra start only supplies the names. Its times are dropped.
  const moments = Object.keys(await measure(app.page));
  const normal = await medians(app, 1);
  const slowed = await medians(app, 4);
  const line = (...cells: unknown[]) => `| ${cells.join(' | ')} |`;
  const table = [
    line('Moment', 'ms', 'ms, processor slowed four times'),
    line('---', '---:', '---:'),
    ...moments.map((moment) => line(moment, normal(moment), slowed(moment))),
  ];
  process.stdout.write(`\n${table.join('\n')}\n\n`);
  await app.close();
});
