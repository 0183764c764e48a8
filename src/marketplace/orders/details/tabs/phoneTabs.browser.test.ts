/*
 * Tries the tabs of the order screen with real gestures and scrolling in a browser that passes for
 * a phone. A test builds markup with a strip and panes, lets the fixture draw the screen around
 * it, then swipes, taps or scrolls and reads classes, texts and positions back from the document.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { swipe } from '#kit/document/gestures/touchFixture';
import '#kit/responsive/tabs';
import { systemPreferences } from '#metadata/preferences/preferences';
import { drawScreen } from '../screenFixture';

/**
 * There are three panes whatever the count, so a smaller count leaves panes without a tab. Their
 * heights of 2000, 1400 and 800 pixels leave room to scroll, and "touch-action: none" keeps the
 * browser from taking a swipe as its own panning.
 */
const tabs = (count: number) => {
  const names = ['One', 'Two', 'Three'];
  const links = names
    .slice(0, count)
    .map(
      (name, index) => `<li><a href="#tab${index}" data-toggle="tab" role="tab">${name}</a></li>`,
    );
  const panes = names.map(
    (name, index) =>
      `<div class="tab-pane" id="tab${index}"><p style="height: ${2000 - 600 * index}px; margin: 0; touch-action: none">${name}!</p></div>`,
  );
  return `<div class="orders_tab"><ul class="nav-tabs">${links.join('')}</ul></div>
    <div class="tab-content">${panes.join('')}</div>`;
};

/**
 * The first entry is the marked tab, or undefined while none is marked. A pane that wrongly stayed
 * visible would add a further entry.
 */
const shown = () => [
  document.querySelector('.orders_tab .active')?.textContent,
  ...[...document.querySelectorAll('p')]
    .filter((one) => one.checkVisibility())
    .map((one) => one.textContent),
];

const toLeft = () => swipe([250, 300], [100, 300]);
const toRight = () => swipe([100, 300], [250, 300]);

beforeEach(() => {
  vi.spyOn(systemPreferences, 'getDevice').mockReturnValue('M');
});

it('swipes and taps turn the panes, and no end leads to the other', async () => {
  const { draw } = drawScreen(tabs(3));
  const seen = [];
  for (const turn of [toRight, toLeft, toLeft, toLeft, toRight]) {
    await turn();
    seen.push(shown());
  }
  // The first swipe asks for index -1 and the fourth for index 3. Neither has a tab, so nothing
  // turns, and no tab is marked before the second swipe.
  expect(seen).toEqual([
    [undefined, 'One!'],
    ['Two', 'Two!'],
    ['Three', 'Three!'],
    ['Three', 'Three!'],
    ['Two', 'Two!'],
  ]);
  await userEvent.click(page.getByRole('tab', { name: 'Three' }));
  expect(shown()).toEqual(['Three', 'Three!']);

  document.querySelector('main')?.replaceChildren();
  (document.querySelector('main') as HTMLElement).innerHTML = tabs(2);
  draw();
  await toLeft();
  await toLeft();
  expect(shown()).toEqual(['Two', 'Two!']);
  // This swipe starts 5 pixels from the edge, so it must not turn back to the first pane.
  await swipe([5, 300], [200, 300]);
  expect(shown()).toEqual(['Two', 'Two!']);
});

it('the strip takes the place of the head while the page is scrolled down', async () => {
  const { app } = drawScreen(tabs(3));
  const strip = document.querySelector('.orders_tab ul') as Element;
  const head = document.querySelector('#HEADER_DIV') as Element;
  const states = () => [head.className, strip.className];
  // The browser reports scrolling later, so the classes are polled.
  const scroll = (top: number, expected: string[]) => {
    scrollTo(0, top);
    return vi.waitFor(() => expect(states()).toEqual(expected));
  };
  // The limit of 100 is inclusive. "ordersTop" stays once it is set, which is why the order of the
  // classes differs at 700.
  await scroll(100, ['header_hide', 'nav-tabs navbar-fixed-top ordersTop']);
  await scroll(99, ['', 'nav-tabs ordersTop']);
  await scroll(700, ['header_hide', 'nav-tabs ordersTop navbar-fixed-top']);
  await userEvent.click(page.getByRole('tab', { name: 'Two' }));
  const slide = document.querySelector('.item.active') as Element;
  expect(Math.round(slide.getBoundingClientRect().top)).toBe(50);
  app.end();
  scrollTo(0, 300);
  // Scroll events are sent before the callbacks of a frame, so a handler that was still attached
  // would have run by now.
  await new Promise(requestAnimationFrame);
  expect(head.className).toBe('');
});

it('a phone only lays out the panels in sight, so that a long order opens quickly', async () => {
  const panels = '<article><p>Panel</p></article>'.repeat(60);
  drawScreen(`<div class="zav-screen"><div class="orders_tab"><ul class="nav-tabs"></ul></div>
    <div class="tab-content"><div class="tab-pane">${panels}</div></div></div>`);
  const isLaidOut = (panel?: Element) => panel?.checkVisibility({ contentVisibilityAuto: true });
  const all = [...document.querySelectorAll('article p')];
  await expect.poll(() => [isLaidOut(all.at(0)), isLaidOut(all.at(-1))]).toEqual([true, false]);
});
