/*
 * Checks when a text area refuses a text, when it stores one that still fails, and when it leaves
 * the stored text alone. The limits come from the note item: at least 4 characters and at most 2
 * lines. The outcome is read from the field's messages, isFormValid and the model data, which need
 * not agree.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { Textarea } from '#phone/fields/textArea/textArea';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

const note = item('NOTE', 'TEXTAREA', { plainLbl: 'Note', minLength: '4', maxNumLines: '2' });

test('a short text stays out of the model and fails the form, but one with too many lines is stored', async () => {
  const { manager, field, control } = await openItems([note], { NOTE: 'Gate 2' });
  // The line break does not count: a, b and c are three characters, so the text fails and the
  // stored Gate 2 stays.
  await field('NOTE').enter('a\nbc');
  expect(field('NOTE').messages()).toEqual(['Note: at least 4 characters']);
  expect(manager.isFormValid()).toBe(false);
  expect(manager.getModelData()).toEqual({ NOTE: 'Gate 2' });

  await userEvent.clear(control('NOTE'));
  // Four letters satisfy minLength. The last Enter opens a third line, which breaks the limit of 2
  // but is stored all the same.
  await userEvent.keyboard('ab{Enter}cd{Enter}');
  expect(manager.isFormValid()).toBe(false);
  expect(field('NOTE').messages()).toEqual(['Write at most 2 lines.']);
  expect(manager.getModelData()).toEqual({ NOTE: 'ab\ncd\n' });
});

test('a new limit counts from the next check on', async () => {
  const { manager, field } = await openItems([note], { NOTE: 'Gate 2' });
  const area = manager.findField('NOTE') as Textarea;
  area.setMaxCharsPerLine(5);
  expect(field('NOTE').messages()).toEqual([]);
  // Gate 2 has 6 characters, one too many, yet setting the limit marks nothing until a check runs.
  // A limit of 0 lifts it.
  expect(area.checkTextareaValidation()).toBe(false);
  expect(field('NOTE').messages()).toEqual(['Write at most 5 characters in a line.']);
  area.setMaxCharsPerLine(0);
  expect(area.checkTextareaValidation()).toBe(true);
  expect(field('NOTE').messages()).toEqual([]);
});

test('a visit to a stored text keeps its own line breaks', async () => {
  const { manager, field, control } = await openItems([note], { NOTE: 'Gate 2\r\nRing' });
  control('NOTE').focus();
  expect(manager.getFocussedField()).toMatchObject({ itemId: 'NOTE' });
  control('NOTE').blur();
  // A browser's text area returns \n for \r\n, so writing its value back on blur would change
  // untouched data.
  expect(manager.getModelData()).toEqual({ NOTE: 'Gate 2\r\nRing' });
  expect(manager.model.dataChanged).toBe(false);
  await field('NOTE').enter('Gate 3\nRing');
  expect(manager.getModelData()).toEqual({ NOTE: 'Gate 3\nRing' });
});
