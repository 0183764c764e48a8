import { expect, test, vi } from 'vitest';
import { type BrowserWindow, container } from '../../container/container';
import { browser } from './browser';
import { HybridBrowserHandler } from './browserHandler';

browser.setHandler(new HybridBrowserHandler());

const idleWindow = () =>
  ({ on: vi.fn(), executeScript: vi.fn(), insertCSS: vi.fn() }) as unknown as BrowserWindow;

test('a page opens over the app, or in a window of its own', () => {
  const opened = idleWindow();
  container.openBrowser = vi.fn(() => opened);
  expect(browser.open({ url: 'https://a', options: 'hidden=yes' })).toBe(opened);
  browser.openExternal({ url: 'https://b' });
  expect(vi.mocked(container.openBrowser).mock.calls).toEqual([
    ['https://a', '_self', 'hidden=yes'],
    ['https://b', '_blank', ''],
  ]);
});

test('calls one after the other on a window keep their own callbacks', () => {
  const opened = idleWindow();
  const [start, stop, error, exit] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  browser.onLoadStart(opened, start);
  browser.onLoadStop(opened, stop);
  browser.onLoadError(opened, error);
  browser.exit(opened, exit);
  expect(vi.mocked(opened.on).mock.calls).toEqual([
    ['loadstart', start],
    ['loadstop', stop],
    ['loaderror', error],
    ['exit', exit],
  ]);

  const [ran, styled] = [vi.fn(), vi.fn()];
  browser.executeScript(opened, { scriptObj: { code: 'run()' }, callback: ran });
  browser.insertCSS(opened, { scriptObj: { code: 'p {}' }, callback: styled });
  expect(opened.executeScript).toHaveBeenCalledExactlyOnceWith({ code: 'run()' }, ran);
  expect(opened.insertCSS).toHaveBeenCalledExactlyOnceWith({ code: 'p {}' }, styled);
});
