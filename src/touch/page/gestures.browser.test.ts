/*
 * Checks in a real document that jQuery's "vclick" follows native clicks and can be triggered by
 * name, and that removing the listener by that name silences later clicks too.
 */
import { expect, it, vi } from 'vitest';
import { $ } from '#kit/document/jquery';
import './gestures';

it('a "vclick" is a click, for listeners and for scripts that raise it', () => {
  document.body.innerHTML = '<p><b class="entry">Orders</b></p>';
  const heard = vi.fn();
  $('p').on('vclick', '.entry', ({ currentTarget }) => heard(currentTarget.textContent));
  document.querySelector<HTMLElement>('.entry')?.click();
  $('.entry').trigger('vclick');
  expect(heard.mock.calls).toEqual([['Orders'], ['Orders']]);
  $('p').off('vclick');
  document.querySelector<HTMLElement>('.entry')?.click();
  expect(heard).toHaveBeenCalledTimes(2);
});
