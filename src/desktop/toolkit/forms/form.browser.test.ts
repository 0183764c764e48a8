/*
 * Checks forms in a real browser, from setting and reading values through layout and labels to
 * sending. Most tests call `draw`, which renders a panel with a required text field, a checkbox
 * group and a radio group, and then work on its form or on the page itself. Some look at measured
 * boxes, so they depend on the style sheets as well as on the code. The last ones let the test
 * server answer a request and watch the callbacks and events that follow.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import type { FormManager } from '#forms/manager/formManager';
import '../fields/checkGroup';
import type { CheckGroup } from '../fields/checkGroup';
import type { Field } from '../fields/field';
import '../fields/radioGroup';
import '../fields/composite';
import '../fields/display';
import '../fields/hidden';
import { TextField } from '../fields/textField';
import { requests } from '../requests/request';
import { hearAlone } from '../requests/requestFixture';
import { FormPanel, type FormPanelSettings } from './formPanel';

/**
 * The given settings come after the default items and width, so a test can replace both, but
 * `renderTo` comes last and stays. `heard` collects the change events of the default fields, and
 * `check` those of the single boxes inside the groups.
 */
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

hearAlone();

afterEach(() => {
  document.body.replaceChildren();
  // One test turns the page from right to left, which would otherwise shift the boxes that later
  // tests measure.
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
  // The number comes back as text, and a radio group given 'B,C' ticks only B.
  expect(form.getValues()).toEqual({ NAME: '100', DAYS: ['TUE', 'WED'], MODE: 'B' });
  const ticked = [...document.querySelectorAll<HTMLInputElement>('input:checked')];
  expect(ticked.map(({ value }) => value)).toEqual(['TUE', 'WED', 'B']);
  expect(page.getByLabelText('Name').element()).toHaveProperty('value', '100');
  // Each of these fails for its own reason: no such field, a list for a field that holds none,
  // null, and an object without rows. The MODE entry behind it is set all the same, because one
  // failure doesn't stop the rest.
  const unset = [
    { id: 'GONE', value: '1' },
    { id: 'NAME', value: ['x'] },
    { id: 'NAME', value: null },
    { id: 'NAME', value: {} },
  ];
  for (const entry of unset) {
    expect(form.setValues([entry, { id: 'MODE', value: 'C' }], true)).toBe(false);
  }
  // Without the second argument the form itself comes back, so calls can be chained.
  expect(form.setValues([])).toBe(form);
  expect(form.getValues()).toEqual({ NAME: '100', DAYS: ['TUE', 'WED'], MODE: 'C' });
  expect([heard, check].map(({ mock }) => mock.calls)).toEqual([[], []]);
  // The flag is still on, so MON becomes the value to reset to. The empty list is set with the
  // flag off and isn't kept, which is why `reset` brings MON back.
  form.setValues([{ id: 'DAYS', value: 'MON' }]);
  form.keepsResetValues = false;
  form.setValues([{ id: 'DAYS', value: [] }]);
  form.reset();
  expect(form.getValues().DAYS).toEqual(['MON']);
});

test('the rows of a sub-form are set through the form that holds them', () => {
  const rows = [new TextField(), new TextField()];
  // Stands in for a sub-form that finds a field by the number of its row.
  const subForm = { findField: (index: number) => rows[index] };
  const findField = (_: string, id: string) => (id === 'LINES' ? [subForm] : null);
  const managerScope = { wrapper: { findField } } as unknown as FormManager;
  const { form } = draw();
  // The index and the sub-form's id together send the value to one cell, here row 0, past the
  // form's own field NAME.
  const cell = { id: 'NAME', index: 0, multiFormId: 'LINES', managerScope, value: 7 };
  expect(form.setValues([cell], true)).toBe(true);
  expect(rows.map((row) => row.getValue())).toEqual(['7', '']);
  // The outer key is the field and the inner one the row, so this becomes two cells: '2' for row 0
  // and 5 for row 1. An entry with an object reports false even though its rows are set.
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
  // The values follow the order of the boxes, not that of the clicks. Setting TUE and WED in bulk
  // raised no event, so the one call comes from the click on MON.
  expect([check.mock.calls.length, days.getValue()]).toEqual([1, ['MON', 'TUE', 'WED']]);
  expect(heard).toHaveBeenCalledExactlyOnceWith(days, days.items);
  // Only this box is locked, and the click on its text must leave TUE ticked.
  days.items[1]?.setReadOnly(true);
  await userEvent.click(page.getByText('TUE'));
  expect(days.getValue()).toEqual(['MON', 'TUE', 'WED']);
  // The check also marks what it finds, so the empty NAME is flagged for screen readers right
  // after it.
  expect(form.isValid()).toBe(false);
  expect(field('NAME').input.ariaInvalid).toBe('true');
  // A click on the label puts the focus into its input, so the keys typed next land there. The
  // star comes from the `required` marker.
  await userEvent.click(page.getByText('Name*'));
  await userEvent.keyboard('Ann');
  expect(form.isValid()).toBe(true);
});

const box = ({ element }: { element: Element }) => element.getBoundingClientRect();
const labelOf = ({ labelElement }: Field) => labelElement?.getBoundingClientRect() as DOMRect;

test('fields and labels line up, from right to left too', () => {
  const { panel, field } = draw({ labelWidth: 80, labelPad: 10, bodyStyle: 'padding: 0' });
  const [name, days] = [field('NAME'), field('DAYS')];
  // The label takes 80 pixels and the gap 10, so the field starts 90 from the panel's left edge
  // and fills the rest. The body has no padding that would add to this.
  expect([labelOf(name).left, box(name).left, box(name).right]).toEqual([
    box(panel).left,
    box(panel).left + 90,
    box(panel).right,
  ]);
  expect([box(days).left, box(days).width]).toEqual([box(name).left, box(name).width]);
  // A width of 0 counts as none and gives the default of 100.
  const { field: plain } = draw({ labelWidth: 0 });
  expect(labelOf(plain('NAME')).width).toBe(100);
  document.dir = 'rtl';
  // The same 90 pixels are now measured from the right edge.
  expect([labelOf(name).right, box(name).right]).toEqual([box(panel).right, box(panel).right - 90]);
});

test('a label goes where its field goes', () => {
  const { panel, form, field } = draw();
  const { panel: other } = draw({ items: [] });
  // Reads only the labels a user can see, since the label of a removed field may stay in the page
  // until the next layout.
  const shownLabels = ({ body }: FormPanel) =>
    [...body.querySelectorAll('.x-form-item-label')]
      .filter((label) => label.checkVisibility())
      .map((label) => label.textContent);
  const name = field('NAME');
  name.hide();
  expect(shownLabels(panel)).toEqual(['Days', 'Mode']);
  name.show();
  // Adding the field elsewhere takes it from the first panel at once, and its old label must
  // vanish without a layout there.
  other.add(name);
  expect(shownLabels(panel)).toEqual(['Days', 'Mode']);
  other.doLayout();
  // The tags appear as typed, and the star of the marker survives the new text.
  name.setFieldLabel('<i>Full name</i>');
  expect(shownLabels(other)).toEqual(['<i>Full name</i>*']);
  panel.remove(field('DAYS'));
  expect(shownLabels(panel)).toEqual(['Mode']);
  panel.doLayout();
  // The layout has cleared away the items of both lost fields, so only the one for MODE is left.
  expect([panel.body.children.length, form.items.length]).toEqual([1, 1]);
});

test('a form prints each field that has print data in a section of its own', () => {
  class Printed extends TextField {
    getPrintData = () => ({ [this.fieldLabel ?? '']: this.getText() });
  }
  const items = ['A', 'B'].map((label) => new Printed({ fieldLabel: label, value: 1 }));
  const section = (label: string) => ({ sectiontitle: '', fields: [{ [label]: '1' }] });
  // The plain text field at the end has no print data and therefore gets no section.
  const { panel } = draw({ items: [...items, new TextField()], title: 'Order' });
  expect(panel.getPrintData()).toEqual({
    formtitle: 'Order',
    fieldsets: [section('A'), section('B')],
  });
});

test('a row of fields has one label, and its form finds each of them', async () => {
  const dates = {
    xtype: 'composite',
    fieldLabel: 'Period',
    marker: 'required',
    layout: 'plain',
    items: [
      { xtype: 'textfield', name: 'FROM', flex: 1, allowBlank: false },
      { xtype: 'textfield', name: 'TO', flex: 3, disabled: true },
    ],
  };
  const hidden = { xtype: 'hidden', name: 'ID', value: 0, fieldLabel: 'Never seen' };
  const display = {
    xtype: 'display',
    name: 'NOTES',
    disabled: true,
    fieldLabel: 'Notes',
    value: '<b>a</b>\n  b',
  };
  const { panel, form, field } = draw({ items: [hidden, dates, display], labelWidth: 95 });
  const group = page.getByRole('group', { name: 'Period*' });
  const [from, to] = [field('FROM'), field('TO')];
  // The two fields share one group and stand side by side.
  expect([group.element().children.length, box(from).top]).toEqual([2, box(to).top]);
  // The free width is split by `flex`, 1 to 3.
  expect(box(to).width / box(from).width).toBeCloseTo(3);
  // FROM is required and empty, so the form is invalid. TO and NOTES are disabled and give no
  // value, while the 0 of the hidden field is kept as a number.
  expect([form.isValid(), form.getValues()]).toEqual([false, { ID: 0, FROM: '' }]);
  const row = panel.items[1];
  // The row is the second item, after the hidden field. Disabling it takes FROM out of both the
  // check and the values.
  row?.disable();
  expect([form.isValid(), form.getValues()]).toEqual([true, { ID: 0 }]);
  row?.enable();
  // TO was disabled on its own before the row was, so enabling the row must not enable it.
  expect([from.disabled, to.disabled]).toEqual([false, true]);
  // Even a call to `show` must not bring up the label of a hidden field.
  form.findField('ID')?.show();
  expect(page.getByText('Never seen').element().checkVisibility()).toBe(false);
  expect(field('NOTES').input.textContent).toBe('<b>a</b>\n  b');
  // The line break in the value has to give a second line, which makes the box clearly taller than
  // a single-line field.
  expect(box(field('NOTES')).height).toBeGreaterThan(1.5 * box(from).height);
});

// Only the boolean false refuses a form, and the text 'false' counts as success. An unreadable
// answer or an error status ends in failure with no result.
test.each<[string, object, string, unknown]>([
  ['an accepted one', { body: '{"success":"false"}' }, 'success', { result: { success: 'false' } }],
  ['a refused one', { body: '{"success":false}' }, 'failure', { result: { success: false } }],
  ['none that can be read', { body: '<html>' }, 'failure', {}],
  ['an error', { status: 500, body: '{}' }, 'failure', {}],
])('a form is sent, and the answer is %s', async (_, answer, outcome, action) => {
  await commands.answerRequests('/send', answer);
  const sent = vi.fn();
  // Notes the parameters of the next request only, as `single` drops the listener after one call.
  requests.on('beforerequest', (_request, { params }) => sent(params), null, { single: true });
  const heard: string[] = [];
  const { form } = draw();
  form.setValues([
    { id: 'NAME', value: 'Ann' },
    { id: 'DAYS', value: ['MON', 'TUE'] },
  ]);
  for (const event of ['beforeaction', 'actioncomplete', 'actionfailed']) {
    form.on(event, () => void heard.push(event));
  }
  const given = await new Promise((resolve) => {
    const note = (name: string) => (source: unknown, ended: unknown) =>
      resolve([name, source === form, ended]);
    const params = { INPUT_ACTION: 'SAVE' };
    form.submit({ url: '/send', params, success: note('success'), failure: note('failure') });
  });
  expect(given).toEqual([outcome, true, action]);
  expect(heard).toEqual([
    'beforeaction',
    outcome === 'success' ? 'actioncomplete' : 'actionfailed',
  ]);
  // No radio button is ticked, so MODE is sent as an empty string. The caller's own parameter
  // joins the field values.
  const values = { NAME: 'Ann', DAYS: ['MON', 'TUE'], MODE: '' };
  expect(sent).toHaveBeenCalledWith({ ...values, INPUT_ACTION: 'SAVE' });
});

test('the caller learns what became of a form that the user has closed meanwhile', async () => {
  // The answer is held back until the form has been destroyed. It has no `success` key, which
  // counts as accepted, and it must still reach the callback.
  await commands.answerRequests('/send', { body: '{"NO":7}', held: true });
  const { form } = draw();
  const action = new Promise((resolve) => {
    form.submit({ url: '/send', success: (_, ended) => resolve(ended) });
  });
  form.container.destroy();
  await commands.releaseAnswers('/send');
  expect(await action).toEqual({ result: { NO: 7 } });
});
