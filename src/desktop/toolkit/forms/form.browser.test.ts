import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FormManager } from '#forms/manager/formManager';
import '../fields/checkGroup';
import type { CheckGroup } from '../fields/checkGroup';
import type { Field } from '../fields/field';
import '../fields/radioGroup';
import { TextField } from '../fields/textField';
import { FormPanel, type FormPanelSettings } from './formPanel';

function draw(settings: FormPanelSettings = {}) {
  const heard = vi.fn();
  const check = vi.fn();
  const listeners = { change: heard };
  const boxes = (...keys: string[]) =>
    keys.map((key) => ({ boxLabel: key, inputValue: key, listeners: { check } }));
  const items = [
    { xtype: 'textfield', name: 'NAME', fieldLabel: 'Name', allowBlank: false, marker: 'required' },
    { xtype: 'checkgroup', name: 'DAYS', fieldLabel: 'Days', items: boxes('MON', 'TUE', 'WED') },
    { xtype: 'radiogroup', name: 'MODE', fieldLabel: 'Mode', items: boxes('A', 'B', 'C') },
  ].map((item) => ({ ...item, listeners }));
  const panel = new FormPanel({ items, width: 400, ...settings, renderTo: document.body });
  const form = panel.getForm();
  const field = (name: string) => form.findField(name) as Field;
  return { panel, form, field, heard, check };
}

afterEach(() => {
  document.body.replaceChildren();
  document.dir = '';
});

test('values are set in bulk: numbers, flags, lists and rows, without an event', () => {
  const { form, heard, check } = draw();
  const entries = [
    { id: 'NAME', value: 100 },
    { id: 'DAYS', value: ['TUE', 'WED'] },
    { id: 'MODE', value: 'B,C' },
  ];
  form.keepsResetValues = true;
  expect(form.setValues(entries, true)).toBe(true);
  expect(form.getValues()).toEqual({ NAME: '100', DAYS: ['TUE', 'WED'], MODE: 'B' });
  const ticked = [...document.querySelectorAll<HTMLInputElement>('input:checked')];
  expect(ticked.map(({ value }) => value)).toEqual(['TUE', 'WED', 'B']);
  expect(page.getByLabelText('Name').element()).toHaveProperty('value', '100');
  const unset = [
    { id: 'GONE', value: '1' },
    { id: 'NAME', value: ['x'] },
    { id: 'NAME', value: null },
    { id: 'NAME', value: {} },
  ];
  for (const entry of unset) {
    expect(form.setValues([entry, { id: 'MODE', value: 'C' }], true)).toBe(false);
  }
  expect(form.setValues([])).toBe(form);
  expect(form.getValues()).toEqual({ NAME: '100', DAYS: ['TUE', 'WED'], MODE: 'C' });
  expect([heard, check].map(({ mock }) => mock.calls)).toEqual([[], []]);
  form.setValues([{ id: 'DAYS', value: 'MON' }]);
  form.keepsResetValues = false;
  form.setValues([{ id: 'DAYS', value: [] }]);
  form.reset();
  expect(form.getValues().DAYS).toEqual(['MON']);
});

test('the rows of a sub-form are set through the form that holds them', () => {
  const rows = [new TextField(), new TextField()];
  const subForm = { findField: (index: number) => rows[index] };
  const findField = (_: string, id: string) => (id === 'LINES' ? [subForm] : null);
  const managerScope = { wrapper: { findField } } as unknown as FormManager;
  const { form } = draw();
  const cell = { id: 'NAME', index: 0, multiFormId: 'LINES', managerScope, value: 7 };
  expect(form.setValues([cell], true)).toBe(true);
  expect(rows.map((row) => row.getValue())).toEqual(['7', '']);
  const value = { NAME: { 0: '2', 1: 5 } };
  expect(form.setValues([{ id: 'LINES', managerScope, value }], true)).toBe(false);
  expect(rows.map((row) => row.getValue())).toEqual(['2', '5']);
  expect(form.getValues().NAME).toBe('');
});

test('a user fills in a form, and a field that needs a value is marked', async () => {
  const { form, field, heard, check } = draw();
  const days = field('DAYS') as CheckGroup;
  form.setValues([{ id: 'DAYS', value: ['TUE', 'WED'] }]);
  await userEvent.click(page.getByText('MON'));
  expect([check.mock.calls.length, days.getValue()]).toEqual([1, ['MON', 'TUE', 'WED']]);
  expect(heard).toHaveBeenCalledExactlyOnceWith(days, days.items);
  days.items[1]?.setReadOnly(true);
  await userEvent.click(page.getByText('TUE'));
  expect(days.getValue()).toEqual(['MON', 'TUE', 'WED']);
  expect(form.isValid()).toBe(false);
  expect(field('NAME').input.ariaInvalid).toBe('true');
  await userEvent.click(page.getByText('Name*'));
  await userEvent.keyboard('Ann');
  expect(form.isValid()).toBe(true);
});

const box = ({ element }: { element: Element }) => element.getBoundingClientRect();
const labelOf = ({ labelElement }: Field) => labelElement?.getBoundingClientRect() as DOMRect;

test('fields and labels line up, from right to left too', () => {
  const { panel, field } = draw({ labelWidth: 80, labelPad: 10, bodyStyle: 'padding: 0' });
  const [name, days] = [field('NAME'), field('DAYS')];
  expect([labelOf(name).left, box(name).left, box(name).right]).toEqual([
    box(panel).left,
    box(panel).left + 90,
    box(panel).right,
  ]);
  expect([box(days).left, box(days).width]).toEqual([box(name).left, box(name).width]);
  document.dir = 'rtl';
  expect([labelOf(name).right, box(name).right]).toEqual([box(panel).right, box(panel).right - 90]);
});

test('a label goes where its field goes', () => {
  const { panel, form, field } = draw();
  const { panel: other } = draw({ items: [] });
  const shownLabels = ({ body }: FormPanel) =>
    [...body.querySelectorAll('.x-form-item-label')]
      .filter((label) => label.checkVisibility())
      .map((label) => label.textContent);
  const name = field('NAME');
  name.hide();
  expect(shownLabels(panel)).toEqual(['Days', 'Mode']);
  name.show();
  other.add(name);
  expect(shownLabels(panel)).toEqual(['Days', 'Mode']);
  other.doLayout();
  name.setFieldLabel('<i>Full name</i>');
  expect(shownLabels(other)).toEqual(['<i>Full name</i>*']);
  panel.remove(field('DAYS'));
  expect(shownLabels(panel)).toEqual(['Mode']);
  panel.doLayout();
  expect([panel.body.children.length, form.items.length]).toEqual([1, 1]);
});

test('a form prints each field that has print data in a section of its own', () => {
  class Printed extends TextField {
    getPrintData = () => ({ [this.fieldLabel ?? '']: this.getText() });
  }
  const items = ['A', 'B'].map((label) => new Printed({ fieldLabel: label, value: 1 }));
  const section = (label: string) => ({ sectiontitle: '', fields: [{ [label]: '1' }] });
  const { panel } = draw({ items: [...items, new TextField()], title: 'Order' });
  expect(panel.getPrintData()).toEqual({
    formtitle: 'Order',
    fieldsets: [section('A'), section('B')],
  });
});
