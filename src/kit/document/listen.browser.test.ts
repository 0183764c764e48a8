import { expect, it, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { listen } from './listen';

it('stops listening when the owner ends, and leaves the listeners of other owners', () => {
  const list = document.createElement('ul');
  const row = list.appendChild(document.createElement('li'));
  const [first, second] = [new Lifetime(), new Lifetime()];
  const tapped = vi.fn();
  listen(first, list, 'click', tapped);
  listen(first, list, 'click', 'li', tapped);
  listen(second, list, 'click', 'li', tapped);
  listen(second, list, 'click', 'button', tapped);
  row.click();
  expect(tapped).toHaveBeenCalledTimes(3);
  first.end();
  row.click();
  expect(tapped).toHaveBeenCalledTimes(4);
});
