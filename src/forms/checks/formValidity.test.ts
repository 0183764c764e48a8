/*
 * Drives `isFormValid` through `check`, which notes when the field check and the upload check run,
 * so the table pins the order of steps as well as the result. The tests on named fields use
 * `drawnForm`, whose notes show which fields were asked and which got the focus.
 */
import { expect, test } from 'vitest';
import { standIn } from '#test/standIn';
import { VFEC } from '../formEvents';
import { fieldNotes, formOf, rowsOf } from './formFixture';
import { isFieldsValid, isFieldValid, isFormFieldsValid, isFormValid } from './formValidity';

function check({ pre, post, fields = true, uploads = true }: Record<string, unknown>) {
  const steps: string[] = [];
  // `push` returns the new length, which is truthy, so `&&` hands on `result` even when it is
  // false.
  const step = (name: string, result: unknown) => steps.push(name) && result;
  const record = { action: 'SAVE' };
  const form = standIn<Parameters<typeof isFormValid>[0]>({
    runFormHandler(event: string, given: unknown) {
      expect(given).toBe(record);
      return event === VFEC.PRE_VALIDATE ? pre : post;
    },
    wrapper: { doFormValidation: () => step('fields', fields) },
    isUploadPanelValid: () => step('uploads', uploads),
  });
  return { isValid: isFormValid(form, record), steps: steps.join(' '), record };
}

// A boolean from PRE_VALIDATE ends the run before any step. An object lets the checks run only if
// `defaultValidation` is exactly true, so with the text 'true' `isPreValid` decides. A null from
// POST_VALIDATE keeps the default result. The upload check runs even after a false verdict.
test.each([
  [{}, true, 'fields uploads'],
  [{ fields: false, post: null }, false, 'fields uploads'],
  [{ pre: false }, false, ''],
  [{ pre: true, fields: false, uploads: false }, true, ''],
  [{ pre: 'no' }, true, 'fields uploads'],
  [{ pre: { isPreValid: false, defaultValidation: 'true' } }, false, ''],
  [{ pre: { isPreValid: false, defaultValidation: true } }, true, 'fields uploads'],
  [{ fields: false, post: true }, true, 'fields uploads'],
  [{ post: false }, false, 'fields uploads'],
  [{ uploads: false, post: true }, false, 'fields uploads'],
])('a form with %j is valid: %s, after the checks %j', (given, isValid, steps) => {
  expect(check(given)).toMatchObject({ isValid, steps });
});

test("the caller's record gets both earlier verdicts", () => {
  const { record } = check({ pre: { isPreValid: true, defaultValidation: true }, fields: false });
  expect(record).toEqual({ action: 'SAVE', isPreValid: true, isDefaultValid: false });
});

function drawnForm() {
  const { steps, field } = fieldNotes();
  const form = formOf([], {
    A: field('A', true),
    B: field('B', false),
    C: field('C', false),
    LINE: {},
    ROWS: rowsOf({ A: field('A0', false) }),
  });
  return { steps, form };
}

test('of a list of fields, the first invalid one gets the focus', () => {
  const { steps, form } = drawnForm();
  const results = isFieldsValid(form, { fieldNames: ['A', 'C', 'LINE', 'B'] });
  expect(results).toEqual({ A: true, C: false, B: false });
  expect(steps).toEqual(['ask A', 'ask C', 'focus C', 'ask B']);
});

test('fields of a row are named with it, and only the main form leaves gaps', () => {
  const { form } = drawnForm();
  const request = { fieldNames: ['A', 'B'], parent: 'ROWS' };
  expect(isFieldsValid(form, { ...request, index: 0 })).toEqual({ ROWS_A_0: false });
  expect(isFieldsValid(form, { ...request, index: 1 })).toEqual({});
  // In a row the list is built from the results found, so NONE vanishes and positions no longer
  // match the names.
  expect(isFieldValid(form, ['NONE', 'A'], 0, 'ROWS')).toEqual([false]);
  expect(isFieldValid(form, ['NONE', 'A'])).toEqual([undefined, true]);
  expect(isFieldValid(form, 'NONE')).toEqual([undefined]);
});

test('the children of a record are all asked, without a change of focus', () => {
  const { steps, form } = drawnForm();
  const valid = (...ids: string[]) =>
    isFormFieldsValid(form, { children: ids.map((itemId) => ({ itemId })) });
  // A is asked although B has failed, because `map` finishes before `includes` looks for false.
  // LINE and NONE yield undefined, which is no failure.
  expect([valid('B', 'A'), valid('LINE', 'NONE')]).toEqual([false, true]);
  expect(steps).toEqual(['ask B', 'ask A']);
});
