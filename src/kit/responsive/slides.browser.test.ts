/*
 * Runs showSlides in a real browser: plain blocks are added to a column, the function is called
 * again after each change, and the visible texts are compared after clicks on dots and after
 * swipes. The steps build on each other, since each one starts from the slide that the step before
 * has left active.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { swipe } from '../document/gestures/touchFixture';
import { showSlides } from './slides';

const add = (parent: Element, text: string) => {
  const slide = document.createElement('div');
  slide.textContent = text;
  slide.style.height = '200px';
  parent.append(slide);
  return slide;
};

const shown = (selector: string) =>
  [...document.querySelectorAll(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent);

it('shows one child at a time, by dots and swipes, and takes in those that come later', async () => {
  document.body.innerHTML = '<div id="column"></div>';
  const column = document.querySelector('#column') as HTMLElement;
  add(column, 'One');
  showSlides(column);
  // One slide gets its dot too, but the list of dots stays hidden below two slides.
  expect(shown('#column li')).toEqual([]);
  add(column, 'Two');
  const last = add(column, 'Three');
  showSlides(column);
  expect(shown('.item')).toEqual(['One']);
  await userEvent.click(page.getByRole('button', { name: '3' }));
  expect(shown('.item')).toEqual(['Three']);
  await swipe([100, 100], [200, 100]);
  await expect.poll(() => shown('.item')).toEqual(['Two']);

  last.remove();
  showSlides(column);
  expect(shown('.item')).toEqual(['Two']);
  // A dot has its number only as a label, so its text is empty. Without an active dot, this would
  // be undefined.
  expect(document.querySelector('li.active')?.textContent).toBe('');
  expect(document.querySelectorAll('li')).toHaveLength(2);
  // Two is the last slide now, so going forward wraps round to One.
  await swipe([200, 100], [100, 100]);
  await expect.poll(() => shown('.item')).toEqual(['One']);
});
