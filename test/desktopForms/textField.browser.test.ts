/*
 * Drives the text-like fields of a form in a browser and compares what the input shows, what the
 * model holds and whether the form passes its check. A test opens its own form through openItems,
 * then enters text through a field's helper, or with separate focus, key and blur steps where the
 * moment of a check or a store matters. Handlers and script overrides sit between the typed text
 * and the model, so some tests also count how often these are called. Refused text stays in the
 * input while the model keeps its old value, which is why the two are compared side by side.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import { compose } from '../suites/forms/compose';
import { openItems } from './openItems';

/** A script has misspelt a name. */
declare const missingName: boolean;

test('only "Y" shows a field, locks it and asks for a value', async () => {
  // The key visibleInd is present even when its value is undefined, so B hands the builder an
  // explicit undefined and does not just leave the key out.
  const flags = (visibleInd?: string, more = {}) => ({ visibleInd, ...more });
  const { component, field } = await openItems([
    item('A', 'TEXT', flags('y')),
    item('B', 'TEXT', flags(undefined)),
    item('C', 'TEXT', flags('Y', { readOnlyInd: 'y', plainLbl: '<i>Name</i>' })),
    item('D', 'TEXT', flags('Y', { displayNmKey: '', conditionalInd: 'Y', requiredInd: 'Y' })),
    item('E', 'TEXT', flags('Y', { requiredInd: 'Y', plainLbl: 'City' })),
  ]);
  expect(['A', 'B', 'C'].map((id) => field(id).isShown())).toEqual([false, false, true]);
  expect(component('C').readOnly).toBe(false);
  // The markup of C shows as plain characters. D has no label text and gets ?? in its place, then
  // two stars for being conditional and required, while E, which is just required, gets one.
  expect(['C', 'D', 'E'].map((id) => field(id).label())).toEqual(['<i>Name</i>', '??**', 'City*']);
  // D is empty and required, yet passes because it is conditional too. E lacks that flag and
  // fails.
  expect(['C', 'D', 'E'].map((id) => component(id).validate())).toEqual([true, true, false]);
  expect(field('E').message()).toBe('City is required.');
});

test('passing through a field changes nothing, and a stored number stays one', async () => {
  const { manager, modelData, inputOf, changes } = await openItems(
    [item('NAME', 'TEXT'), item('COUNT', 'TEXT', { value: 'x' }), item('CITY', 'TEXT')],
    { COUNT: 5 },
  );
  const changed = changes();
  for (const id of ['NAME', 'COUNT', 'CITY']) {
    inputOf(id).focus();
    inputOf(id).blur();
  }
  // Writing the input's text back would turn the number 5 into the text "5" and give NAME and CITY
  // empty strings. Either would break this comparison.
  expect([modelData, manager.model.dataChanged]).toEqual([{ COUNT: 5 }, false]);
  expect(changed).not.toHaveBeenCalled();
  // The manager still names CITY after its blur: it remembers the field that had the focus last.
  expect(manager.getFocussedField()).toBe('CITY');
});

test('a refused text stays on the screen, out of the model, and fails the check', async () => {
  const { manager, modelData, field } = await openItems([item('CODE', 'TEXT')], { CODE: 'A' });
  const isAllowed = vi.fn((value: unknown) => value !== 'B');
  manager.registerHandler(VFEC.VALIDATE, 'CODE', (_form, _event, _id, value) => isAllowed(value));
  await field('CODE').enter('B');
  expect([modelData.CODE, field('CODE').shown()]).toEqual(['A', 'B']);
  expect(field('CODE').message()).toBe('Enter a valid value.');
  expect(manager.isFormValid()).toBe(false);
  await field('CODE').enter('C');
  expect([modelData.CODE, manager.isFormValid()]).toEqual(['C', true]);
  // Two form checks ran in between, but the handler was asked just once per entry. The check goes
  // by the remembered refusal of B and does not ask again.
  expect(isAllowed.mock.calls).toEqual([['B'], ['C']]);
});

test("a script's own check of a field decides before the shared ones, and costs no entry if it fails", async () => {
  // A validator can return true to accept, a text that becomes the message, or false for the
  // general message. Reading missingName throws a ReferenceError, which is logged and counts as a
  // pass, so the note is stored.
  const overrides: Record<string, object> = {
    CODE: { validator: (text: string) => text.startsWith('P') || 'A code begins with P' },
    PRICE: { validator: (text: string) => Number(text) < 100 },
    NOTE: { validator: () => missingName },
  };
  const { manager, modelData, field } = await openItems(
    [item('CODE', 'TEXT', { maxLength: '3' }), item('PRICE', 'AMOUNT'), item('NOTE', 'TEXTAREA')],
    {},
    { overrides },
  );
  const log = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const messages = () => ['CODE', 'PRICE', 'NOTE'].map((id) => field(id).message());
  await field('CODE').enter('X1');
  await field('PRICE').enter('500');
  await field('NOTE').enter('Fine');
  expect(messages()).toEqual(['A code begins with P', 'Enter a valid value.', '']);
  expect([modelData.NOTE, manager.isFormValid()]).toEqual(['Fine', false]);
  expect(log).toHaveBeenCalledWith(expect.any(ReferenceError));

  // P123 passes the script's own check but has four characters where three are allowed, so the
  // shared length check still runs after the script's and gives the message.
  await field('CODE').enter('P123');
  await field('PRICE').enter('50');
  expect(messages()[0]).toContain('3');
  await field('CODE').enter('P1');
  expect([messages(), manager.isFormValid()]).toEqual([['', '', ''], true]);
});

test("code's mark fails the check until the field has another value", async () => {
  const { manager, field } = await openItems([item('CODE', 'TEXT', { requiredInd: 'Y' })], {
    CODE: 'A',
  });
  manager.markInvalid('CODE', 'Taken');
  // Asked twice because a check that wiped the mark while running would fail the first time and
  // pass the second.
  expect([manager.isFormValid(), manager.isFormValid()]).toEqual([false, false]);
  expect(field('CODE').message()).toBe('Taken');
  await field('CODE').enter('B');
  expect(manager.isFormValid()).toBe(true);
  // The mark of the check itself doesn't count as one that code has set.
  manager.clearValues(['CODE']);
  expect(manager.isFormValid()).toBe(false);
  // The value comes from code, into the model and the field alike, so no entry by the user takes
  // the mark away first.
  manager.model.updateField('CODE', 'C');
  manager.findField('CODE')?.setFieldValue?.('C');
  expect(manager.isFormValid()).toBe(true);
});

test('a handler that sets its own field is heard once, and what it sets is stored', async () => {
  const { manager, modelData, field } = await openItems([item('CODE', 'TEXT')]);
  const heard = vi.fn((value: string) => {
    manager.findField('CODE')?.setValue?.(value.trim(), true);
  });
  manager.registerHandler(VFEC.CHANGE, 'CODE', (_form, _event, _id, value) => heard(value));
  await field('CODE').enter(' A ');
  // Setting the trimmed "A" from inside the handler must not raise a second change, or the list
  // would also hold "A".
  expect(heard.mock.calls).toEqual([[' A ']]);
  expect([modelData.CODE, field('CODE').shown()]).toEqual(['A', 'A']);
});

test('a check from within a field takes what has been typed, and cleared text does not come back', async () => {
  const { manager, modelData, inputOf, field } = await openItems([item('NAME', 'TEXT')]);
  inputOf('NAME').focus();
  await userEvent.keyboard('Asha');
  // The order within the array matters: the check runs first and moves the typed text into the
  // model, though the field still has the focus.
  expect([manager.isFormValid(), modelData.NAME]).toEqual([true, 'Asha']);
  await userEvent.keyboard(' B');
  // At this point " B" has been typed but not stored. Leaving the field afterwards must not write
  // "Asha B" over the cleared value.
  manager.clearValues(['NAME'], false);
  inputOf('NAME').blur();
  expect([field('NAME').shown(), modelData.NAME]).toEqual(['', '']);
});

test('an address is judged on leaving and before sending, other types while they are typed', async () => {
  const types = { MAIL: 'EMAIL', OLD: 'email', CODE: 'alphaNumeric', UPPER: 'alphaNumericToUpper' };
  const { manager, component, inputOf, field } = await openItems(
    Object.entries(types).map(([id, vType]) => item(id, 'TEXT', { vType })),
  );
  for (const id of ['MAIL', 'OLD']) {
    inputOf(id).focus();
    await userEvent.keyboard('a@b');
    expect(field(id).message()).toBe('');
    inputOf(id).blur();
    expect(field(id).message()).toContain('e-mail address');
    inputOf(id).focus();
    await userEvent.keyboard('{End}c');
    expect(field(id).message()).toBe('');
  }
  // The cursor is still in OLD, whose message went away with the last key, so it is the form's
  // check that brings the message back.
  expect(manager.isFormValid()).toBe(false);
  expect(field('OLD').message()).toContain('e-mail address');

  inputOf('CODE').focus();
  await userEvent.keyboard('a-');
  expect(field('CODE').message()).toBe('Use only letters and digits.');
  // The switch is set after the field was built and takes effect with the next key: the hyphen
  // goes, and "a 1" is accepted.
  component('CODE').allowSpaces = true;
  await userEvent.keyboard('{Backspace} 1');
  expect(field('CODE').message()).toBe('');

  inputOf('UPPER').focus();
  // One typed ß becomes two letters, so the caret has to move on by two. A step of one would give
  // SASBC, and a jump to the end SSBCA.
  await userEvent.keyboard('bc{Home}ßa');
  expect(inputOf('UPPER').value).toBe('SSABC');
});

test('a keyboard that puts whole words together can type in capitals', async () => {
  const { inputOf } = await openItems([item('UPPER', 'TEXT', { vType: 'alphaNumericToUpper' })]);
  inputOf('UPPER').focus();
  await compose('ab');
  expect(inputOf('UPPER').value).toBe('AB');
});

test("a server's message about a field shows as people write it", async () => {
  const { manager, field } = await openItems([item('NOTE', 'TEXT')]);
  manager.markInvalid('NOTE', 'Tom &amp; Asha <b>know</b> it');
  // The entity is decoded once, to a plain ampersand, while the tags stay visible as characters
  // and are not turned into bold text.
  expect(field('NOTE').message()).toBe('Tom & Asha <b>know</b> it');
});
