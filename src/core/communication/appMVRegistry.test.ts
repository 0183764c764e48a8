/*
 * Checks that widgets are found by id within one registry, and that failed registrations and
 * unknown ids give a plain result instead of an exception.
 */
import { expect, test } from 'vitest';
import { AppMVRegistry, type WidgetInterface } from './appMVRegistry';

test('a directory gives the latest widget of an id, and of any part inside it', () => {
  const directory = new AppMVRegistry();
  const [earlier, later]: WidgetInterface[] = [{}, {}];
  expect(directory.registerWidget('W1', earlier as WidgetInterface)).toBe(true);
  expect(directory.registerWidget('W1', later as WidgetInterface)).toBe(true);
  expect(directory.getWidget('W1')).toBe(later);
  // The id is cut at the first "::", which leaves "W1".
  expect(directory.getWidget('W1::VIEW::1')).toBe(later);
  expect(earlier?.commManager).toBe(directory);
  expect(new AppMVRegistry().getWidget('W1')).toBeUndefined();
});

test('what is missing is nothing, not an error', () => {
  const directory = new AppMVRegistry();
  expect(directory.registerWidget('W2', undefined as never)).toBe(false);
  // The directory has no prototype, so "constructor" finds no inherited member.
  for (const id of ['W2', 'constructor', undefined]) {
    expect(directory.getWidget(id)).toBeUndefined();
  }
});
