import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { countPresses } from './presses';

it('counts what the user presses as browsers do, and nothing that code does', async () => {
  document.body.innerHTML = '<button>Orders</button>';
  const button = page.getByText('Orders');
  const countDuring = async (act: () => unknown) => {
    const before = countPresses();
    await act();
    return countPresses() - before;
  };
  const touch = (type: string) => new PointerEvent(type, { pointerType: 'touch', bubbles: true });
  expect(await countDuring(() => userEvent.click(button))).toBe(1);
  expect(await countDuring(() => userEvent.keyboard('{Enter}'))).toBe(1);
  expect(await countDuring(() => userEvent.keyboard('{Escape}{Shift}'))).toBe(0);
  expect(await countDuring(() => (button.element() as HTMLElement).click())).toBe(0);
  expect(await countDuring(() => button.element().dispatchEvent(touch('pointerup')))).toBe(0);
});
