/*
 * Draws a display field in an older form and compares what the user sees, what the form sends, and
 * the tip with its mark on the label.
 */
import { afterEach, expect, test } from 'vitest';
import { drawOlderForm } from '../base/drawOlderForm';
import type { OlderDisplayField, OlderDisplaySettings } from './olderDisplayField';
import './olderDisplayField';

const long = 'Sugarcane, '.repeat(20).trim();

function draw(settings: OlderDisplaySettings = {}) {
  const display = { xtype: 'quorvel-displayfield', id: 'NOTE', ...settings };
  const { form, member } = drawOlderForm(display);
  const field = member<OlderDisplayField>('NOTE');
  return {
    field,
    // Reads afresh at each call, so a test can compare the state after every new value.
    read: () => ({
      shown: field.input.textContent,
      sent: form.getValues().NOTE,
      tip: field.input.dataset.originalTitle,
      isMarked: field.labelElement?.classList.contains('x-textfield-tooltip'),
    }),
  };
}

afterEach(() => document.body.replaceChildren());

test('a long text is cut, while its tip and the form have all of it', () => {
  const { field, read } = draw({ value: long });
  const { shown, ...rest } = read();
  expect(shown).toMatch(/^Sugarcane, Sug.*\.\.\.$/);
  expect(rest).toEqual({ sent: long, tip: long, isMarked: true });
  expect(field.getPrintData()).toEqual({ Note: long });
  const none = { shown: '--', sent: '', tip: undefined, isMarked: false };
  for (const value of ['', '  ', '--']) {
    // The long text goes in first, so that each blank value has a tip and a mark to remove.
    field.setValue(long).setValue(value);
    expect([field.getValue(), read()]).toEqual(['--', none]);
  }
  field.setValue('Pune');
  expect(read()).toEqual({ ...none, shown: 'Pune', sent: 'Pune' });
  // Short as it is, this text has a tip because of its spaces and angle brackets.
  field.setValue('<i>a  b</i>');
  expect(read()).toMatchObject({ shown: '<i>a  b</i>', tip: '<i>a  b</i>' });
  field.setValue('A &amp; B');
  expect(read()).toMatchObject({ shown: 'A & B', tip: 'A & B', sent: 'A &amp; B' });
});

test('a narrow field has less room for its text', () => {
  const widthOf = (anchor: string) => {
    const { field } = draw({ value: long, anchor });
    const { length } = field.input.textContent;
    field.destroy();
    return length;
  };
  // The room is twice the least width less 20: 80 at 25%, where that width is 50, but 320 at 40%,
  // where it is 170.
  expect(widthOf('25%')).toBeLessThan(widthOf('40%') / 3);
});
