/*
 * Checks with a real layout that the list of suggestions can be seen and tapped just below its
 * input.
 */
import { expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { addSuggestions } from './suggestions';

it('the list stands below its input also within a dialog that is moved and cuts off what it holds', async () => {
  const dialog = document.createElement('dialog');
  const input = document.createElement('input');
  dialog.append(input);
  // The transform makes fixed positions inside the dialog count from the dialog instead of the
  // screen, and the overflow would clip the list.
  dialog.style.cssText = 'transform: translate(20px, 50px); overflow: hidden';
  document.body.append(dialog);
  const owner = new Lifetime();
  onTestFinished(() => {
    owner.end();
    dialog.remove();
  });
  const choose = (label: string) => {
    input.value = label;
  };
  addSuggestions(owner, input, { minLength: 1, find: () => ['Bamboo', 'Wood'], choose });
  dialog.showModal();
  await userEvent.keyboard('o');
  await expect.poll(() => document.querySelector('[role="option"]')).not.toBeNull();
  const { left, bottom } = input.getBoundingClientRect();
  // The list starts 4 pixels below the input, so a point 9 pixels below it lies within the first
  // option.
  document
    .elementFromPoint(left + 9, bottom + 9)
    ?.closest<HTMLElement>('[role="option"]')
    ?.click();
  expect(input.value).toBe('Bamboo');
});
