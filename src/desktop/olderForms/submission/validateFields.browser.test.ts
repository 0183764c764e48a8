import { afterEach, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Field } from '../../toolkit/fields/field';
import '../amount/olderAmountField';
import { OlderFormPanel } from '../base/olderFormPanel';
import '../comboBox/olderComboBox';
import '../date/olderDateField';
import '../lookups/editableLookUp';
import '../lookups/lookUp';
import '../text/olderTextField';
import '../textArea/olderTextArea';
import { validateFields } from './validateFields';

VRB.addBundle('deal', { LBL_IT: 'It' });

afterEach(() => document.body.replaceChildren());

function check(type: string, settings: object, mode?: string) {
  const item = { xtype: `quorvel-${type}`, id: 'IT', ...settings };
  const panel = new OlderFormPanel({ bundleKey: 'deal', items: item, renderTo: document.body });
  const form = panel.getForm();
  const answer = validateFields({ NOBODY: '', ...form.getValues() }, mode);
  const message = (form.findField('IT') as Field).getMessage();
  panel.destroy();
  return answer || message;
}

const required = { required: true };
const modes = { rawKeys: ['A', 'B'], rawValues: ['Air', 'Sea'] };
const missing = 'It is required.';

test.each<[type: string, settings: object, result: true | string, mode?: string]>([
  ['textfield', {}, true],
  ['textfield', { ...required, value: '  ' }, missing],
  ['textfield', { ...required, hidden: true }, true],
  ['textfield', { ...required, hidden: true }, missing, 'SWP'],
  ['datefield', required, missing],
  ['datefield', { ...required, value: new Date() }, true],
  ['combobox', { ...required, ...modes }, missing],
  ['combobox', { ...required, ...modes, value: 'A' }, true],
  ['textarea', required, missing],
  ['textarea', { ...required, maxLength: 3, value: 'abcd' }, 'It: at most 3'],
  ['textarea', { maxLength: 3, value: 'abcd' }, true],
  ['amountfield', required, missing],
  ['amountfield', { value: '1.2.3' }, 'Enter a valid amount.'],
  ['amountfield', { integrallength: 2, value: '123' }, 'It: at most 2 and 2 digits'],
  ['lookup', { ...required, changeFunction: () => 'Unknown' }, missing],
  ['editablelookup', required, missing],
])('a %s with %j gives %j', (type, settings, result, mode) => {
  expect(check(type, settings, mode)).toBe(result);
});

test.each<[type: string, value: unknown]>([
  ['textfield', 'Asha'],
  ['datefield', new Date()],
  ['amountfield', 5],
])('a %s is no longer marked as missing once code has filled it', (type, value) => {
  const item = { xtype: `quorvel-${type}`, id: 'IT', ...required };
  const panel = new OlderFormPanel({ bundleKey: 'deal', items: item, renderTo: document.body });
  const field = panel.getForm().findField('IT') as Field;
  field.input.focus();
  field.input.blur();
  expect(field.getMessage()).toBe(missing);
  field.setValue(value);
  expect(field.getMessage()).toBe('');
});

test('of two forms with the same fields, the one that is checked gets the marks', () => {
  const draw = (value: string) => {
    const item = { xtype: 'quorvel-amountfield', id: 'IT', ...required, value };
    const panel = new OlderFormPanel({ bundleKey: 'deal', items: item, renderTo: document.body });
    return panel.getForm();
  };
  const [filled, blank, opened] = [draw('5'), draw(''), draw('5')];
  const messages = () => [filled, blank, opened].map((form) => form.findField('IT')?.getMessage());
  expect([validateFields(blank.getValues()), messages()]).toEqual([false, ['', missing, '']]);
  opened.findField('IT')?.setValue('');
  expect(validateFields(filled.getValues())).toBe(true);
});
