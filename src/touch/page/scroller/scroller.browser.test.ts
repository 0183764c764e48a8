/*
 * Checks doIScroll on a strip whose content overflows both ways, judging by computed overflow,
 * scroll offsets and class names. Spies on utility reveal the scroller object, which doIScroll
 * does not return here, and the hook before scrolling. The last test needs a real swipe, because
 * scrolling by code must not count as the user's.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { swipe } from '#kit/document/gestures/touchFixture';
import { $ } from '#kit/document/jquery';
import { utility } from '../utility';
import './scroller';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const strip = () => find('#strip');
/**
 * A menu entry inside an element with this class ignores its tap.
 */
const isGuarded = () => strip().classList.contains('preventClickOnScroll');
const sideways = { scrollX: true, scrollY: false, scrollbars: false };

beforeEach(() => {
  vi.restoreAllMocks();
  // Emptying through jQuery also drops the handlers and data it holds for the old elements, which
  // setting innerHTML would not.
  $(document.body).empty();
  document.body.innerHTML = `
    <input id="field">
    <div id="strip" style="width: 300px; height: 200px">
      <div style="width: 2000px; height: 2000px"><i id="far" style="position: absolute; margin: 900px"></i></div>
    </div>
    <div id="CONTENT_DIV"></div>`;
  strip().style.position = 'relative';
});

/**
 * Hidden overflow still obeys scrollTo, so the offsets are 50 in either case. What the user can
 * scroll shows in the overflow values.
 */
const canScroll = () => {
  strip().scrollTo(50, 50);
  const offsets = [strip().scrollLeft, strip().scrollTop];
  strip().scrollTo(0, 0);
  const { overflowX, overflowY } = getComputedStyle(strip());
  expect(offsets).toEqual([50, 50]);
  return [overflowX, overflowY];
};

// Without settings it scrolls up and down only. Setting scrollX alone adds the sideways direction
// and keeps the other.
it.each([
  [undefined, ['hidden', 'auto']],
  [sideways, ['auto', 'hidden']],
  [{ scrollX: true }, ['auto', 'auto']],
])('with %j it scrolls %j', (settings, overflow) => {
  doIScroll('strip', 'add', settings);
  expect(canScroll()).toEqual(overflow);
});

it('is switched off and on, and removed', () => {
  const untouched = strip().className;
  doIScroll('strip', 'add', sideways);
  doIScroll('strip', 'disable');
  expect(canScroll()).toEqual(['hidden', 'hidden']);
  doIScroll('strip', 'enable');
  expect(canScroll()).toEqual(['auto', 'hidden']);
  doIScroll('strip', 'remove');
  expect(strip().className).toBe(untouched);
  // Refreshing after the removal must not throw or bring back the old sideways settings, as the
  // plain adding that follows shows.
  doIScroll('strip', 'refresh');
  doIScroll('strip', 'add');
  expect(canScroll()).toEqual(['hidden', 'auto']);
});

it('the page itself and missing elements have none', () => {
  expect(doIScroll('CONTENT_DIV', 'add')).toBe(false);
  expect(find('#CONTENT_DIV').className).toBe('');
  // Missing elements give undefined in all modes, whereas the page's own element gives false.
  for (const mode of ['add', 'refresh', 'enable', 'disable', 'remove'] as const) {
    expect(doIScroll('missing', mode)).toBeUndefined();
  }
});

it('a second adding keeps the scroller and brings the named element into view', async () => {
  const scrollToElement = vi.spyOn(utility, 'scrollToElement');
  doIScroll('strip', 'add', { scrollX: true });
  doIScroll('strip', 'add', { ele: find('#far'), duration: 500 });
  await expect.poll(() => [strip().scrollLeft, strip().scrollTop]).toEqual([900, 900]);
  // The second argument is the scroller, so comparing it across calls tells whether it was kept
  // or, with forceadd, replaced.
  const [first, second] = scrollToElement.mock.calls.map(([, scroller]) => scroller);
  expect(second).toBe(first);
  doIScroll('strip', 'add', { forceadd: true });
  expect(scrollToElement.mock.lastCall?.[1]).not.toBe(first);
});

it('while the user scrolls and shortly after, taps are marked as none', async () => {
  const before = vi.spyOn(utility, 'doOnBeforeScroll');
  doIScroll('strip', 'add', sideways);
  find('#field').focus();
  const scrollByCode = async (left: number) => {
    strip().scrollTo(left, 0);
    // Scroll events are delivered with a frame, so after two frames a listener would have set the
    // class.
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
    return isGuarded();
  };
  // Scrolling by code neither marks the strip nor takes the focus from the field.
  expect([await scrollByCode(20), document.activeElement]).toEqual([false, find('#field')]);

  const { top } = strip().getBoundingClientRect();
  await swipe([250, top + 50], [100, top + 50]);
  await expect.poll(isGuarded).toBe(true);
  expect(document.activeElement).toBe(document.body);
  expect(before).toHaveBeenCalledOnce();
  await expect.poll(isGuarded).toBe(false);
  // After the swipe has settled, scrolling by code is again not taken for the user's.
  expect(await scrollByCode(0)).toBe(false);
});
