/*
 * Checks that the second of two hasty presses is lost once the page has changed under it, for the
 * mouse as well as for keys. The mouse test uses real double clicks, while the key tests set the
 * time stamps of the events themselves, so that the limit can be tested to the millisecond.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { followPresses } from '#core/events/presses';
import { leave } from '../../leaving/leave';
import { dropSecondTap } from './dropSecondTap';

test('after a tap that leaves a screen, its second tap hits nothing on the next one', async () => {
  document.body.innerHTML = '<button>Orders</button><button hidden>Pay</button>';
  const [orders, pay] = document.body.children as unknown as HTMLElement[];
  const [paid, followed] = [vi.fn(), vi.fn()];
  followPresses(({ target }) => followed((target as Element).textContent));
  pay?.addEventListener('click', paid);
  orders?.addEventListener('click', () => {
    // Removing the first button moves the second one up to its place, under the pointer that is
    // about to click again.
    leave(() => {
      orders.remove();
      pay?.removeAttribute('hidden');
    });
  });
  await userEvent.dblClick(page.getByRole('button', { name: 'Orders' }));
  expect(paid).not.toHaveBeenCalled();
  // Those who follow presses do not hear of the dropped one either.
  expect(followed.mock.calls).toEqual([['Orders']]);
  // A new single click has a count of 1, so it passes and the page takes clicks again.
  await userEvent.click(page.getByRole('button', { name: 'Pay' }));
  expect(paid).toHaveBeenCalledOnce();
});

/** The keys of one test are no second presses of those before. */
let start = 0;

/** "Pay" opens a question, whose answer has the focus. The user goes on after a pause with the second half of the keys. */
async function answersAfter(keys: string, pause: number): Promise<number> {
  // A busy machine is slower than a hasty user.
  start += 10_000;
  // Each event reads this time until the mock changes, however long the browser really takes.
  const clock = vi.spyOn(Event.prototype, 'timeStamp', 'get').mockReturnValue(start);
  document.body.innerHTML = '<button>Pay</button><dialog><button>Yes</button></dialog>';
  const [pay, yes] = document.querySelectorAll('button');
  const answer = vi.fn();
  yes?.addEventListener('click', answer);
  pay?.addEventListener('click', () => {
    dropSecondTap();
    document.querySelector('dialog')?.showModal();
  });
  pay?.focus();
  // The keys must split into equal halves: "{Enter}{Enter}" has 14 characters, so each half is one
  // "{Enter}", and six spaces make three presses before the pause and three after it.
  await userEvent.keyboard(keys.slice(0, keys.length / 2));
  // Without the focus on the answer, a count of 0 would prove nothing.
  expect(document.activeElement).toBe(yes);
  clock.mockReturnValue(start + pause);
  await userEvent.keyboard(keys.slice(keys.length / 2));
  clock.mockRestore();
  return answer.mock.calls.length;
}

// A press 399 ms later is still dropped, and one 400 ms later counts. Repeated presses within the
// first half do not answer either.
test.each([
  ['  ', 399, 0],
  ['      ', 399, 0],
  ['{Enter}{Enter}', 399, 0],
  ['  ', 400, 1],
])('the keys "%s", %i ms apart, give %i answers to a question', async (keys, pause, answers) => {
  expect(await answersAfter(keys, pause)).toBe(answers);
});

test('a button that keeps the focus hears each press, whatever opens elsewhere', async () => {
  document.body.innerHTML = '<button>More</button>';
  // The button reports a changed page on each press, yet its own second press must not be lost.
  const more = vi.fn(dropSecondTap);
  const button = document.querySelector('button');
  button?.addEventListener('click', more);
  button?.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  expect(more).toHaveBeenCalledTimes(2);
});
