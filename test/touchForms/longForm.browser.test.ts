/*
 * Checks that 200 inputs exist in the DOM from the start, with their values, although the browser
 * skips rendering the distant ones until they are reached.
 */
import { expect, test } from 'vitest';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('a long form lays its far fields out when they are reached, and then cuts nothing off', async () => {
  const ids = Array.from({ length: 200 }, (_, index) => `F${index}`);
  const { view } = await openItems(
    ids.map((id) => item(id, 'TEXT')),
    { F170: 'Pune' },
  );
  const inputs = [...view.querySelectorAll('input')];
  expect(inputs.map(({ name }) => name)).toEqual(ids);
  const far = inputs[170] as HTMLInputElement;
  expect(far).toHaveValue('Pune');
  // With this option, content that is skipped through content-visibility: auto counts as not
  // visible.
  await expect.poll(() => far.checkVisibility({ contentVisibilityAuto: true })).toBe(false);

  far.focus();
  const section = far.closest('.vq-form__section') as Element;
  // The value auto would keep clipping at the edge of the section; visible ends that.
  await expect.poll(() => getComputedStyle(section).contentVisibility).toBe('visible');
  expect(far).toHaveFocus();
});
