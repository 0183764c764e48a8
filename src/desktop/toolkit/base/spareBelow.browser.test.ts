/*
 * Closes a menu and a modal window with the first click of a double click, and checks that the
 * second doesn't reach a row beneath.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../buttons/button';
import { Menu } from '../menu/menu';
import { Window } from '../windows/window';

afterEach(() => document.body.replaceChildren());

test.each([
  ['menu', () => new Menu({ items: [{ text: 'Send' }] })],
  [
    'window',
    () => {
      // The type is written out because the handler refers to the constant within its own
      // initializer.
      const window: Window = new Window({
        modal: true,
        items: { xtype: 'button', text: 'Send', handler: () => window.close() },
      });
      return window;
    },
  ],
])('a double click that closes a %s spares what lies below', async (_, create) => {
  const heard = vi.fn();
  const row = document.createElement('div');
  // The row fills the page, so it lies under the pointer once the float is gone.
  row.style.cssText = 'position: absolute; inset: 0';
  document.body.append(row);
  for (const name of ['click', 'dblclick']) row.addEventListener(name, ({ type }) => heard(type));
  create().show();
  await userEvent.dblClick(page.getByText('Send'));
  expect(page.getByText('Send').query()).toBeNull();
  expect(heard).not.toHaveBeenCalled();
  // A new double click arrives whole, so the protection ends with the next first click.
  await userEvent.dblClick(row);
  expect(heard.mock.calls.flat()).toEqual(['click', 'click', 'dblclick']);
});
