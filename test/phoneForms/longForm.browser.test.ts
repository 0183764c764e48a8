/*
 * Checks that a form of 200 fields puts off the layout of those far down without leaving them out
 * of the page. Their inputs and values are there from the start, and focus on one has its section
 * laid out.
 */
import { expect, test } from 'vitest';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

const ids = Array.from({ length: 200 }, (_, index) => `F${index}`);

/**
 * With this option the browser answers false for an element whose layout is skipped by
 * content-visibility: auto.
 */
const isLaidOut = (control: Element) => control.checkVisibility({ contentVisibilityAuto: true });

function isOnScreen(control: Element): boolean {
  const { top, bottom } = control.getBoundingClientRect();
  return bottom > 0 && top < innerHeight;
}

test('a long form lays its far fields out when they are reached, and then cuts nothing off', async () => {
  const { all, control } = await openItems(
    ids.map((id) => item(id, 'TEXT')),
    { F170: 'Pune' },
  );
  const far = control('F170');
  expect(all('input').map((input) => input.getAttribute('name'))).toEqual(ids);
  expect(far).toHaveValue('Pune');
  expect([control('F0'), far].map(isLaidOut)).toEqual([true, false]);

  far.focus();
  const section = far.closest('.vq-form__section') as Element;
  await expect.poll(() => getComputedStyle(section).contentVisibility).toBe('visible');
  expect(far).toHaveFocus();
  // Layout above the field can shift it, so the focus alone does not prove that it is in view.
  expect(isOnScreen(far)).toBe(true);
});
