/*
 * Drives the page's real history, hash and scroll position through one sequence in which each part
 * needs the entries left by the one before. The same element is opened three times: closed
 * directly on the first screen, closed by the browser's back key, and left open during the app's
 * own step back.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { stepBack } from '../document/history/historySteps';
import { closeWindowsByBrowser } from './browserBackKey';
import { closeWindow, openWindow } from './windows';

const nextEvent = (type: string) =>
  new Promise((resolve) => addEventListener(type, resolve, { once: true }));

async function goTo(hash: string) {
  const hasChanged = nextEvent('hashchange');
  location.hash = hash;
  await hasChanged;
}

it("the browser's back key is for the window on top, and the app's own step back is not", async () => {
  const element = document.createElement('div');
  document.body.append(element);
  // The page must be taller than the window, or the scroll positions below could not be reached.
  document.body.style.height = '5000px';
  onTestFinished(() => {
    element.remove();
    document.body.style.height = '';
  });
  const onBackKey = vi.fn(() => closeWindow(element));
  closeWindowsByBrowser();

  // A window on the first screen needs an entry of its own.
  const { length } = history;
  history.replaceState({ ...history.state, orderNo: '6' }, '');
  openWindow(element, { onBackKey });
  // The spare entry copies the state of the first one, so the order number survives.
  expect([history.length, history.state.orderNo]).toEqual([length + 1, '6']);
  closeWindow(element);

  await goTo('list');
  scrollTo(0, 900);
  await goTo('order');
  scrollTo(0, 200);
  history.replaceState({ ...history.state, orderNo: '7' }, '');

  const heard = vi.fn();
  addEventListener('hashchange', heard);
  openWindow(element, { onBackKey });
  const length2 = history.length;
  history.back();
  await vi.waitFor(() => expect(onBackKey).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect([location.hash, scrollY]).toEqual(['#order', 200]));
  // waitFor stops at the first match, so the same values are checked again a frame later, once
  // they have had time to change.
  await new Promise(requestAnimationFrame);
  expect([location.hash, history.state.orderNo, scrollY]).toEqual(['#order', '7', 200]);
  // Closing the window costs no entry, and the app hears no change of the hash.
  expect([history.length, heard.mock.calls]).toEqual([length2, []]);

  openWindow(element, { onBackKey });
  const hasChanged = nextEvent('hashchange');
  stepBack();
  await hasChanged;
  // The count is still 1, so the window was not asked about this step. It is still open and has to
  // be closed below.
  expect([location.hash, onBackKey.mock.calls.length]).toEqual(['#list', 1]);
  closeWindow(element);
});
