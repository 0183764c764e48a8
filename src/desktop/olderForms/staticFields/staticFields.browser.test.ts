/*
 * Draws read-only text and date fields in an older form and compares what they show, print and
 * submit. Each test changes the same fields step by step, through the form, through the field and
 * by writing into the input directly, so the order of the steps matters.
 */
import { afterEach, expect, test } from 'vitest';
import { preferDates, useUsualFormats } from '#test/forms/userFormats';
import type { TextField } from '../../toolkit/fields/textField';
import { drawOlderForm } from '../base/drawOlderForm';
import type { StaticDateField } from './staticDateField';
import './staticDateField';
import { StaticField } from './staticText';

useUsualFormats();

afterEach(() => document.body.replaceChildren());

test('a text that is only shown reads "--" for none, and sends nothing then', () => {
  const { form, panel, member } = drawOlderForm(
    { xtype: 'quorvel-statictextarea', id: 'MEMO', fieldLabel: 'LBL_BOTH', conditional: true },
    new StaticField({ id: 'NOTE', value: 'By road', fieldLabel: 'EMPTY' }),
  );
  const [memo, note] = [member<TextField>('MEMO'), member<TextField>('NOTE')];
  const labels = () => [memo, note].map(({ labelElement }) => labelElement?.textContent);
  expect([memo.input.value, memo.input.readOnly]).toEqual(['--', true]);
  // The conditional field has a mark behind its label, while the key "EMPTY" leaves neither text
  // nor mark.
  expect(labels()).toEqual(['Road & rail**', '']);
  expect(panel.getPrintData()).toMatchObject({
    fieldsets: [{ fields: [{ 'Road & rail': '--' }] }, { fields: [{ '': 'By road' }] }],
  });
  expect(form.getValues()).toEqual({ MEMO: '', NOTE: 'By road' });
  note.setValue('  ');
  memo.setValue('<b>Fragile</b>');
  expect([memo.getValue(), note.getValue()]).toEqual(['<b>Fragile</b>', '--']);
  expect(form.getValues()).toEqual({ MEMO: '<b>Fragile</b>', NOTE: '' });
  // Writing to the input passes by the field's methods, so the blank stays visible until
  // `updateHidden` replaces it.
  memo.input.value = ' ';
  (memo as StaticField).updateHidden();
  expect([memo.getText(), form.getValues().MEMO]).toEqual(['--', '']);
});

test('a date that is only shown has the format of its user, and is sent in its own', () => {
  preferDates('MM/dd/yyyy');
  const { form, panel, member } = drawOlderForm({
    xtype: 'quorvel-staticdatefield',
    id: 'DAY',
    required: true,
    value: new Date(2008, 10, 4),
  });
  const day = member<StaticDateField>('DAY');
  const shown = () => [day.input.value, form.getValues().DAY];
  // Months count from 0 in a `Date`, so 10 is November. The user reads month first, and the form
  // sends day first with a short year.
  expect([...shown(), day.element.id]).toEqual(['11/04/2008', '04/11/08', 'DATE_DAY']);
  expect(day.labelElement?.textContent).toBe('Day');
  // The form's value is read day first whatever the user prefers: "05/03/2024" is 5 March and
  // shows as "03/05/2024".
  form.setValues([{ id: 'DAY', value: '05/03/2024' }]);
  expect(shown()).toEqual(['03/05/2024', '05/03/24']);
  day.setFormat('d-m-Y');
  expect(shown()).toEqual(['05-03-2024', '05/03/24']);
  // The text is now read in the format set just before, so this is 6 March.
  day.input.value = '06-03-2024';
  day.updateHidden();
  expect(shown()).toEqual(['06-03-2024', '06/03/24']);
  day.input.click();
  expect(day.menu).toBeUndefined();
  day.setValue('no day');
  expect(shown()).toEqual(['', '']);
  day.setValue('');
  // The required field still fails its validation when empty, but gets no message, because its
  // `markInvalid` does nothing.
  expect([...shown(), day.validate(), day.getMessage()]).toEqual(['--', '', false, '']);
  expect(panel.getPrintData()).toMatchObject({ fieldsets: [{ fields: [{ Day: '--' }] }] });
  day.disable();
  expect(form.getValues()).toEqual({});
});
