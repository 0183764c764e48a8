/*
 * Draws check boxes and groups of boxes or radios in a browser page, and compares three things
 * that must agree: the value, the tick of the native input, and the calls that listeners get.
 * Clicks travel from the native input through the box to its group and end in "change", while
 * `setValue` from code changes the ticks and leaves "change" unfired. Text and role lookups search
 * the whole page, so the body is emptied after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CheckBox, type CheckBoxSettings } from './checkBox';
import { CheckGroup, type CheckGroupSettings } from './checkGroup';
import { RadioGroup } from './radioGroup';

const click = (name: string) => userEvent.click(page.getByText(name, { exact: true }));

const draw = (settings: CheckBoxSettings) =>
  new CheckBox({ boxLabel: 'Paid', ...settings, renderTo: document.body });

afterEach(() => {
  document.body.replaceChildren();
});

// A value of false never ticks, even where its text equals the `inputValue`. The text "on" counts
// in any case, but only for a box without an `inputValue`; other texts must match exactly, so "y"
// doesn't tick "Y".
test.each<[unknown, unknown, boolean]>([
  [true, undefined, true],
  ['true', 'Y', true],
  [1, 'Y', true],
  ['Y', 'Y', true],
  [5, '5', true],
  ['On', undefined, true],
  ['on', 'Y', false],
  ['y', 'Y', false],
  [false, 'false', false],
  [undefined, undefined, false],
])('the value %o on a box of the value %o: %o', (value, inputValue, isChecked) => {
  const box = new CheckBox({ inputValue });
  // Neither box is rendered, so this also covers `setValue` before an input exists.
  expect(box.setValue(value).getValue()).toBe(isChecked);
  expect(new CheckBox({ inputValue, value }).getValue()).toBe(isChecked);
});

test('a click fires "check" and runs the handler once, and other code only runs the handler', async () => {
  const handler = vi.fn();
  const check = vi.fn();
  const box = draw({ handler, listeners: { check }, value: true });
  expect([handler.mock.calls.length, box.input.checked]).toEqual([0, true]);
  await click('Paid');
  // After the listeners, the box sets itself once more from its input. That changes nothing here,
  // so the handler still has one call.
  expect([handler.mock.calls, check.mock.calls]).toEqual([[[box, false]], [[box, false]]]);
  box.setValue('on');
  // The box is ticked already, so the second call doesn't reach the handler.
  box.setValue('on');
  expect([handler.mock.calls.length, check.mock.calls.length]).toEqual([2, 1]);
  box.setReadOnly(true);
  await click('Paid');
  expect([box.input.checked, box.getValue(), handler.mock.calls.length]).toEqual([true, true, 2]);
});

const options = ['A', 'B', 'C'].map((key) => ({ boxLabel: `Day ${key}`, inputValue: key }));

function drawGroup(settings: CheckGroupSettings, Type = CheckGroup) {
  const change = vi.fn();
  const listeners = { change };
  const group = new Type({ items: options, listeners, ...settings, renderTo: document.body });
  return { group, change };
}

test('a group of check boxes ticks exactly what it is given, and tells of clicks', async () => {
  const { group, change } = drawGroup({ value: 'B,C', allowBlank: false, name: 'DAYS' });
  expect(group.getValue()).toEqual(['B', 'C']);
  // No box has the value "X", so it is dropped.
  group.setValue(['C', 'X']);
  expect([group.getValue(), change.mock.calls.length]).toEqual([['C'], 0]);
  await click('Day A');
  expect(change.mock.lastCall).toEqual([group, [group.items[0], group.items[2]]]);
  expect(group.getValue()).toEqual(['A', 'C']);
  // An empty text ticks no box, which `allowBlank: false` refuses.
  group.setValue('');
  expect(group.validate()).toBe(false);
  await click('Day A');
  expect(group.getMessage()).toBe('');
  group.setReadOnly(true);
  await click('Day B');
  expect(group.getValue()).toEqual(['A']);
  group.reset();
  expect(group.getValue()).toEqual(['B', 'C']);
  group.disable();
  // `:disabled` also matches an input in a disabled fieldset, whose own `disabled` property may
  // still be false.
  expect(group.items.every(({ input }) => input.matches(':disabled'))).toBe(true);
});

test.each([
  ['check boxes', CheckGroup, ['B']],
  ['radios', RadioGroup, 'B'],
])('who hears of a click on %s can take it back', async (_, Type, kept) => {
  const { group, change } = drawGroup({ value: 'B' }, Type);
  // Runs while the clicked box is still handling its native event. The box must then follow its
  // input as the listener left it, not as the click did.
  change.mockImplementation(() => void group.setValue('B'));
  await click('Day A');
  expect([group.getValue(), change.mock.calls.length]).toEqual([kept, 1]);
  expect(group.items.map(({ input }) => input.checked)).toEqual([false, true, false]);
});

test('one radio of a group is chosen, whatever stands in other rows of the form', async () => {
  const { group, change } = drawGroup({ name: 'MODE' }, RadioGroup);
  // The browser lets only one radio of a name be ticked in a form, so the same name here would
  // clear this group if both shared it natively.
  const other = drawGroup({ name: 'MODE', value: 'B,C' }, RadioGroup).group;
  await userEvent.click(page.getByRole('radio').first());
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect([group.getValue(), other.getValue(), change.mock.calls.length]).toEqual(['B', 'B', 2]);
  group.setValue(undefined);
  expect(group.getValue()).toBe('B');
  // The first key of the text wins, not the first radio in the row: "C,A" chooses C.
  group.setValue('C,A');
  expect(group.items.map(({ input, checked }) => [input.checked, checked])).toEqual([
    [false, false],
    [false, false],
    [true, true],
  ]);
  // Unlike `setValue(undefined)`, a reset does clear the choice, since the group began without
  // one.
  group.reset();
  expect([group.getValue(), change.mock.calls.length]).toEqual(['', 2]);
});
