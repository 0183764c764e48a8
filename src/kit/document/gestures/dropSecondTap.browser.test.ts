import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { followPresses } from '#core/events/presses';
import { leave } from '../../layouts/leaving';
import './dropSecondTap';

test('after a tap that leaves a screen, its second tap hits nothing on the next one', async () => {
  document.body.innerHTML = '<button>Orders</button><button hidden>Pay</button>';
  const [orders, pay] = document.body.children as unknown as HTMLElement[];
  const [paid, followed] = [vi.fn(), vi.fn()];
  followPresses(({ target }) => followed((target as Element).textContent));
  pay?.addEventListener('click', paid);
  orders?.addEventListener('click', () => {
    leave(() => {
      orders.remove();
      pay?.removeAttribute('hidden');
    });
  });
  await userEvent.dblClick(page.getByRole('button', { name: 'Orders' }));
  expect(paid).not.toHaveBeenCalled();
  expect(followed.mock.calls).toEqual([['Orders']]);
  await userEvent.click(page.getByRole('button', { name: 'Pay' }));
  expect(paid).toHaveBeenCalledOnce();
});
