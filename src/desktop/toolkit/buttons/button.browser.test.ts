/*
 * Drives buttons with real pointer and focus input and checks the classes, events and names that
 * result. Each button is drawn straight into the page body, which is emptied after each test.
 * Handlers that fail are expected, so the logger is silenced and its calls are counted.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { Component } from '../base/component';
import { Container } from '../base/container';
import { Button, type ButtonSettings } from './button';
import { repeatWhileHeld } from './repeatWhileHeld';

const draw = (settings: ButtonSettings) => new Button({ ...settings, renderTo: document.body });
const click = (name: string, options = {}) =>
  userEvent.click(page.getByRole('button', { name }), options);

afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('a handler may disable its button, fail or close what is around the button', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const once = draw({ text: 'Pay', handler: (button) => button.disable() });
  await click('Pay');
  once.element.click();
  expect(once.element.disabled).toBe(true);

  const scope = {};
  const handler = vi.fn(function (this: unknown, button: Button) {
    // The click from within the handler arrives while the button is still running and is ignored.
    // Otherwise the handler would call itself without end.
    button.element.click();
    expect(this).toBe(scope);
    throw new Error('Offline');
  });
  draw({ text: 'Send', handler, scope });
  await click('Send');
  await click('Send');
  await click('Send', { button: 'right' });
  // The second click counts although the first handler failed, so an error doesn't leave the
  // button locked. The right button raises no click, which leaves two calls and two logged errors.
  expect(handler).toHaveBeenCalledTimes(2);
  expect(error).toHaveBeenCalledTimes(2);

  const box = new Container({
    items: [{ xtype: 'button', text: 'Close', handler: () => box.destroy() }],
    renderTo: document.body,
  });
  await click('Close');
  // The handler destroys the container along with the button that is being pressed. The rest of
  // the press must cope with that, so the count of errors stays at 2.
  expect([box.isDestroyed, error.mock.calls.length]).toEqual([true, 2]);
});

test('pointing and the focus set classes and fire events', async () => {
  const heard: string[] = [];
  const names = ['mouseover', 'mouseout', 'focus', 'blur'];
  const listeners = Object.fromEntries(names.map((name) => [name, () => void heard.push(name)]));
  const button = draw({ text: 'Clear', cls: 'portal_pos_btn', listeners });
  const plain = draw({ text: 'Other' });
  const states = ({ element }: Button) =>
    [...element.classList].filter((name) => /over|focus/.test(name)).join(' ');
  await click('Clear');
  // The pointer enters before the press gives the focus, hence this order of the classes.
  expect(states(button)).toBe('x-btn-over portal_pos_btn_hover x-btn-focus');
  // A listener that returns false keeps the focus class when the focus leaves. It is single, so
  // the next blur removes the class again.
  button.on('blur', () => false, undefined, { single: true });
  await click('Other');
  expect([states(button), states(plain)]).toEqual(['x-btn-focus', 'x-btn-over x-btn-focus']);
  button.focus();
  plain.focus();
  expect(states(button)).toBe('');
  expect(heard.join(' ')).toBe('mouseover focus mouseout blur focus blur');
});

test('one button of a group is pressed, and one that stays pressed is not released', async () => {
  const toggled = vi.fn();
  const bar = new Container({
    childType: 'button',
    defaults: { isToggle: true, group: 'view', listeners: { toggle: toggled } },
    items: [
      { text: 'List', pressed: true },
      { text: 'Map', staysPressed: true },
    ],
    renderTo: document.body,
  });
  const pressed = () => bar.items.map(({ element }) => element.ariaPressed).join();
  expect(pressed()).toBe('true,false');
  await click('Map');
  await click('Map');
  expect(pressed()).toBe('false,true');
  // Pressing Map first releases List, which fires false, and then reports its own true. The second
  // click on Map fires nothing, because it stays pressed.
  expect(toggled.mock.calls.map(([, isPressed]) => isPressed)).toEqual([false, true]);
  // The second argument keeps the change quiet, for the button and for the one that it releases.
  (bar.items[0] as Button).toggle(true, true);
  expect([pressed(), toggled.mock.calls.length]).toEqual(['true,false', 2]);
});

test('a text is shown as its characters, and an icon alone is named by its tip', async () => {
  const markup = '<img src=x onerror=alert(1)>';
  const button = draw({ text: markup });
  const print = draw({ iconCls: 'flaticon-print', tip: 'Print' });
  expect(button.element.textContent).toBe(markup);
  button.setText('New');
  await expect.element(page.getByRole('button', { name: 'New' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Print' })).toBeVisible();
  // Once there is a text, the label taken from the tip has to go, or it would hide the text from
  // screen readers.
  print.setText('Send');
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeVisible();
});

test('a button repeats while it is held, also if it leaves the page meanwhile', async () => {
  const { element } = draw({ text: 'Next' });
  const run = vi.fn();
  const owner = new Component();
  repeatWhileHeld(owner, element, run);
  // No `pointerup` follows, so only the removal of the element can end the repeating.
  element.dispatchEvent(new PointerEvent('pointerdown'));
  await expect.poll(() => run.mock.calls.length).toBeGreaterThan(2);
  element.remove();
  const { length } = run.mock.calls;
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(run).toHaveBeenCalledTimes(length);
  owner.destroy();
});

test('a press also counts if the text changes during it', () => {
  const { element } = draw({ text: '5 messages' });
  // Without an icon the span of the text is the first child, and the check looks at what lies
  // under its middle.
  const text = element.firstElementChild as Element;
  const { left, top, width, height } = text.getBoundingClientRect();
  // The browser raises no click if what was pressed is gone by then.
  expect(document.elementFromPoint(left + width / 2, top + height / 2)).toBe(element);
});
