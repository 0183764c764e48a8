/*
 * Presses Enter at fixed times on two buttons and collects what `isSecondTap` says of each click
 * that reaches their `div`. The import of `./presses` is needed, since its listeners note a click
 * before the `div` hears it.
 */
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import './presses';
import { isSecondTap } from './secondTap';

it('finds the second press of a key on one button, and takes each click by code for a first one', async () => {
  document.body.innerHTML = '<div><button>Send</button><button>Cancel</button></div><i>Order</i>';
  const [send, cancel] = document.querySelectorAll('button');
  const found: boolean[] = [];
  // A busy machine is slower than a hasty user.
  const clock = vi.spyOn(Event.prototype, 'timeStamp', 'get');
  document.querySelector('div')?.addEventListener('click', (click) => {
    found.push(isSecondTap(click));
  });
  const press = async (button: HTMLElement | undefined, time: number) => {
    clock.mockReturnValue(time);
    button?.focus();
    await userEvent.keyboard('{Enter}');
  };
  // 399 is close enough to 0 for a second press, while 799 comes 400 after the one before and is a
  // first one again.
  for (const time of [0, 399, 799]) await press(send, time);
  await press(cancel, 800);
  await press(send, 801);
  // This click misses the `div` and adds no result, but as one of the pointer it ends the series
  // on Send.
  await userEvent.click(document.querySelector('i') as Element);
  await press(send, 802);
  // Escape ends the series, so of these two Enters only the last is a second press.
  await userEvent.keyboard('{Escape}{Enter}{Enter}');
  await userEvent.click(cancel as Element);
  await press(cancel, 802);
  cancel?.click();
  cancel?.click();
  clock.mockRestore();
  const byKeys = [false, true, false, false, false, false, false, true];
  expect(found).toEqual([...byKeys, false, false, false, false]);
});
