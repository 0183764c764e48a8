import { afterEach, expect, test, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { untilRequested } from '#test/waiting';
import type { BrowserWindow } from '../container';
import { openBrowser } from './windows';

const markup = (body: string) => ({ contentType: 'text/html', body: `<!doctype html>${body}` });
const windows: BrowserWindow[] = [];

/** Opens a page and records the events of its window. */
function open(address: string, options = '') {
  const opened = openBrowser(address, '_blank', options);
  windows.push(opened);
  const told: [string, string][] = [];
  for (const event of ['loadstart', 'loadstop', 'loaderror', 'exit'] as const) {
    opened.on(event, ({ url }) => told.push([event, url]));
  }
  const run = (code: string) =>
    new Promise<unknown[]>((resolve) => opened.executeScript({ code }, resolve));
  const hear = (event: string) =>
    vi.waitFor(() => expect(told.map(([name]) => name)).toContain(event), 5000);
  return { opened, told, run, hear };
}

afterEach(() => {
  for (const opened of windows.splice(0)) opened.close();
});

test('a window runs expressions in its page and has a session storage of its own', async () => {
  await commands.answerRequests('/signon', markup('<script>obj = {authCode: "C1"}</script>'));
  const opening = vi.spyOn(window, 'open');
  const first = open('/signon');
  // Safari would take a window from the app that opens empty and then goes to a page with another opener policy.
  expect(opening.mock.lastCall?.[0]).toBe('/signon');
  opening.mockRestore();
  await first.hear('loadstop');
  const address = `${location.origin}/signon`;
  expect(first.told).toEqual([
    ['loadstart', address],
    ['loadstop', address],
  ]);
  expect(await first.run('sessionStorage.setItem("authCode", obj.authCode);')).toEqual([undefined]);
  expect(await first.run('sessionStorage.getItem("authCode")')).toEqual(['C1']);
  first.opened.insertCSS({ code: 'body { color: rgb(1, 2, 3) }' });
  expect(await first.run('getComputedStyle(document.body).color')).toEqual(['rgb(1, 2, 3)']);

  const second = open('/signon');
  await second.hear('loadstop');
  expect(await second.run('sessionStorage.getItem("authCode")')).toEqual([null]);

  await first.run('location.reload()');
  await vi.waitFor(() => expect(first.told).toHaveLength(4));
  first.opened.close();
  await first.hear('exit');
  expect(await first.run('1')).toEqual([]);
});

test('a hidden window is a frame that show lays over the page', async () => {
  await commands.answerRequests('/print', markup('<p>Order</p>'));
  const { opened, run, hear } = open('/print', 'location=yes,hidden=yes');
  await hear('loadstop');
  expect(await run('document.body.textContent')).toEqual(['Order']);
  const frame = document.querySelector('iframe') as HTMLIFrameElement;
  const onTop = () => document.elementFromPoint(100, 300);
  expect(onTop()).not.toBe(frame);
  opened.show();
  expect(onTop()).toBe(frame);
  await page.getByRole('button', { name: 'Close' }).click();
  await hear('exit');
  expect(document.querySelector('iframe')).toBeNull();
});

test('a page of another origin has no hold on the app, and no script of the app runs in it', async () => {
  const script = 'obj = {authCode: "F"}; fetch("/held?" + (opener !== null)).then(() => close())';
  await commands.answerRequests('/foreign', markup(`<script>${script}</script>`));
  await commands.answerRequests('/held', { held: true });
  const { run, hear } = open('http://elsewhere.example/foreign');
  await hear('loadstop');
  expect(await run('obj.authCode')).toEqual([]);
  await untilRequested('/held');
  expect((await commands.requestsSeen('/held'))[0]?.url).toContain('held?false');
  await commands.releaseAnswers('/held');
  await hear('exit');
});

test('a page that does not load is told', async () => {
  await commands.answerRequests('/gone', { drop: true });
  // In a window, only the user could close the browser's page about that.
  const { told, hear } = open('/gone', 'hidden=yes');
  await hear('loaderror');
  expect(told.map(([event]) => event)).toEqual(['loadstart', 'loaderror']);
});

test('a window that the browser has held back opens once the user agrees', async () => {
  await commands.answerRequests('/payment', markup('<p>Pay</p>'));
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  const { open: openNow } = window;
  // Safari opens a window only during a press, and the question closes after it.
  vi.spyOn(window, 'open').mockImplementation((...page) =>
    window.event?.type === 'submit' ? openNow(...page) : null,
  );
  const { told, run, hear } = open('/payment');
  await page.getByRole('button', { name: 'Open' }).click();
  await hear('loadstop');
  expect(await run('document.body.textContent')).toEqual(['Pay']);

  const refused = open('/payment');
  expect(refused.told).toEqual([]);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await refused.hear('exit');
  expect(told.map(([event]) => event)).not.toContain('exit');
});
