/*
 * Drives a toggle in the browser and compares what it shows, stores and reports after taps, a key
 * press, a reset and calls that free it.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openChoice } from '#test/phoneForms/openChoice';
import { itemId } from '#test/suites/forms/fields/stage';

test('taps and the space key flip it, and a reset without a first value switches it off', async () => {
  const { manager, field, changed } = await openChoice('TOGGLE');
  await field.enter('on');
  await field.enter('off');
  field.control().focus();
  await userEvent.keyboard(' ');
  expect(field.shown()).toBe('on');
  manager.reset();
  expect(field.shown()).toBe('off');
  // One change for each step: tap on, tap off, space on, reset off.
  expect(changed.mock.calls.map(([value]) => value)).toEqual([true, false, true, false]);
});

test.each([
  ['setEnabledFields', true],
  ['setReadOnlyFields', false],
] as const)('without `readOnlyInd` it takes taps only after %s(%s)', async (operation, flag) => {
  const { manager, field, stored } = await openChoice('TOGGLE', false, { readOnlyInd: undefined });
  await field.attemptInput();
  // The first attempt must change nothing, or the second would not prove that the call freed the
  // switch.
  expect(stored()).toBe(false);
  manager[operation]([itemId], flag);
  await field.attemptInput();
  expect(stored()).toBe(true);
});
