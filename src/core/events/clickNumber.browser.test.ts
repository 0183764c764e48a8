/*
 * Checks the numbering of clicks with real key presses, but with times set by hand so that the
 * gaps are exact.
 */
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { clickNumber } from './clickNumber';

it('numbers the presses of a key on one button, and no click by code', async () => {
  document.body.innerHTML = '<div><button>Send</button><button>Cancel</button></div>';
  const [send, cancel] = document.querySelectorAll('button');
  const numbers: number[] = [];
  // A busy machine is slower than a hasty user.
  let now = 0;
  document.querySelector('div')?.addEventListener('click', (click) => {
    Object.defineProperty(click, 'timeStamp', { value: now });
    numbers.push(clickNumber(click));
  });
  const press = async (button: HTMLElement | undefined, time: number) => {
    now = time;
    button?.focus();
    await userEvent.keyboard('{Enter}');
  };
  for (const time of [0, 399, 799]) await press(send, time);
  await press(cancel, 800);
  cancel?.click();
  cancel?.click();
  // The gap of 399 is below the limit of 400 and gives 2, while the gap of exactly 400 starts
  // again at 1. Cancel follows after 1, but is another target.
  expect(numbers).toEqual([1, 2, 1, 1, 0, 0]);
});
