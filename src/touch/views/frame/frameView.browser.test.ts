import { afterEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { showView } from '../viewFixture';
import { FrameView } from './frameView';

const pages = ['a', 'b', 'c'].map((name) => `about.html?${name}`);

const shown = () => document.querySelector('iframe')?.getAttribute('src');

afterEach(() => void vi.useRealTimers());

it.each([
  ['about.html', 'about.html'],
  ['javascript:alert(1)', null],
  [undefined, null],
])('the address %s gives the frame the source %s', (FLD_DATA_SRC_ID, source) => {
  showView(FrameView, { FLD_VIEW_TYPE: 'IFRAME', FLD_DATA_SRC_ID });
  const frames = document.querySelectorAll('#iFrame_Container > #W1_IFRAME');
  expect([...frames].map((frame) => frame.getAttribute('src'))).toEqual([source]);
});

it('goes through the pages that business code names', () => {
  vi.useFakeTimers();
  const { view } = showView(FrameView, { FLD_VIEW_TYPE: 'IFRAME', FLD_DATA_SRC_ID: 'about.html' });
  const pagesAfter = (times: number, wait: number) =>
    Array.from({ length: times }, () => {
      vi.advanceTimersByTime(wait);
      return shown();
    });
  view.callMulti(pages, 1000);
  expect(shown()).toBe('about.html');
  expect(pagesAfter(4, 1000)).toEqual([...pages, pages[0]]);
  view.callMulti(pages.slice(2), null);
  expect(pagesAfter(2, 4999)).toEqual([pages[0], pages[2]]);
  view.callMulti(['javascript:alert(1)'], 10);
  expect(pagesAfter(2, 10)).toEqual([pages[2], pages[2]]);
  view.destroy();
  expect(vi.getTimerCount()).toBe(0);
  expect(document.querySelector('iframe')).toBeNull();
});

it('the back key does not step through the pages of a frame', async () => {
  await commands.answerRequests('/page', {
    body: '<p>Page</p>',
  });
  const { view } = showView(FrameView, { FLD_VIEW_TYPE: 'IFRAME', FLD_DATA_SRC_ID: '/page?1' });
  const page = () => {
    const { readyState, URL } = document.querySelector('iframe')?.contentDocument ?? {};
    return readyState === 'complete' && URL?.slice(-1);
  };
  await expect.poll(page).toBe('1');
  const steps = history.length;
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  for (const number of ['2', '3']) {
    view.callMulti([`/page?${number}`], 1000);
    vi.advanceTimersByTime(1000);
    await expect.poll(page).toBe(number);
  }
  expect(history.length).toBe(steps);
});
