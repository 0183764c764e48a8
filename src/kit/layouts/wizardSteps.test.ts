/*
 * Checks which buttons a wizard shows at a step, and which steps can be tapped.
 */
import { expect, it } from 'vitest';
import { buttonsAt, reachableSteps } from './wizardSteps';

// Steps count from 0, but the submit setting counts from 1, so "2" allows submitting at step 1.
// The last step can submit regardless.
it.each([
  [0, 1, undefined, 'submit'],
  [0, 3, undefined, 'next'],
  [0, 3, 'all', 'next submit'],
  [1, 3, '2', 'next previous submit'],
  [1, 3, '1', 'next previous'],
  [2, 3, undefined, 'previous submit'],
])('step %i of %i, with submit from %s, shows %s', (step, count, submitAt, shown) => {
  const buttons = Object.entries(buttonsAt(step, count, submitAt));
  expect(buttons.flatMap(([name, isShown]) => (isShown ? [name] : [])).join(' ')).toBe(shown);
});

// Disabled taps override both directions. An empty result leaves the steps unchanged.
it.each([
  [false, true, true, { before: false, after: false }],
  [true, true, false, { before: true, after: false }],
  [true, false, false, { before: false, after: false }],
  [true, true, true, {}],
])('taps %s, back %s, forward %s', (isClickEnabled, backNav, forwardNav, expected) => {
  expect(reachableSteps({ isClickEnabled, backNav, forwardNav })).toEqual(expected);
});
