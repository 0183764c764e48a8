/*
 * Checks the fields in a real browser, with real focus, keys and clicks. Most tests draw a field
 * into the body, act as the user or as other code, and compare the value, the message or the
 * events gathered in `heard`. That list is shared, so it and the body are emptied after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { TextArea } from './textArea';
import { TextField, type TextFieldSettings } from './textField';
import { TriggerField } from './triggerField';
import { validationTypes } from './validationTypes';

const heard: unknown[][] = [];

/**
 * `renderTo` comes after the given settings, so the field is rendered at once, while `listeners`,
 * `name` and `fieldLabel` can be replaced by a test.
 */
function draw(settings: TextFieldSettings = {}, Type = TextField) {
  const events = ['change', 'focus', 'blur', 'invalid', 'valid'];
  const listeners = Object.fromEntries(
    events.map((name) => [
      name,
      (_: unknown, ...given: unknown[]) => void heard.push([name, ...given]),
    ]),
  );
  return new Type({
    name: 'NAME',
    fieldLabel: 'Name',
    listeners,
    ...settings,
    renderTo: document.body,
  });
}

const leave = () => userEvent.tab();
/**
 * Reads the message through `aria-describedby`, as a screen reader finds it; undefined if the
 * input points to no element.
 */
const message = (field: TextField) =>
  document.getElementById(field.input.getAttribute('aria-describedby') ?? '')?.textContent;

afterEach(() => {
  document.body.replaceChildren();
  // Emptied in place, since the listeners push to this same array.
  heard.length = 0;
});

test('a change of the user is told on leaving, and one of other code is not', async () => {
  const field = draw({ value: 100 });
  expect([field.getValue(), field.input.name]).toEqual(['100', 'NAME']);
  field.focus();
  // Set without an edit, so this becomes the value last told, and the later "change" names 'Ann'
  // as the old one, not '100'.
  field.setValue('Ann');
  await leave();
  await userEvent.fill(page.getByLabelText('Name'), 'ben');
  // A field may format what was typed.
  field.setValue('Ben');
  await leave();
  field.focus();
  await leave();
  // "change" comes before the "blur" of the same visit, and the third visit has none because
  // nothing was edited.
  expect(heard).toEqual([
    ['focus'],
    ['blur'],
    ['focus'],
    ['change', 'Ben', 'Ann'],
    ['blur'],
    ['focus'],
    ['blur'],
  ]);
  field.reset();
  expect(field.getValue()).toBe('100');
});

test('a field that may not be blank is marked on leaving, until something is typed', async () => {
  const field = draw({ allowBlank: false, value: 'Ann' });
  expect([field.isValid(), field.input.ariaInvalid]).toEqual([true, null]);
  await userEvent.clear(page.getByLabelText('Name'));
  // An edit is checked at once only with `validateOnKey` or when a message is already there, so
  // clearing the text marks nothing yet.
  expect(field.input.ariaInvalid).toBeNull();
  // `isValid` finds the error but leaves the mark alone, hence the empty message.
  expect([field.isValid(), field.getMessage()]).toEqual([false, '']);
  await leave();
  expect([field.input.ariaInvalid, message(field)]).toEqual(['true', 'Name is required.']);
  await userEvent.type(page.getByLabelText('Name'), 'B');
  expect([field.input.ariaInvalid, message(field)]).toEqual([null, '']);
  // A single space counts as blank, yet `validate` passes because a disabled field is not checked.
  field.setValue(' ');
  field.disable();
  expect(field.validate()).toBe(true);
});

test('the message of a field with the focus shows in a tip, until its reason has gone', async () => {
  const field = draw({ validateOnKey: true, validator: (text) => text.length < 3 || 'Too long' });
  const tip = () => document.querySelector('[role=tooltip]')?.textContent;
  await userEvent.type(page.getByLabelText('Name'), 'abc');
  expect(tip()).toBe('Too long');
  await userEvent.keyboard('{Backspace}');
  expect(tip()).toBeUndefined();
  await userEvent.keyboard('c');
  // The text is 'abc' again, so a tip is open here; destroying the field must remove it, and a
  // later mark must not bring one back.
  field.destroy();
  field.markInvalid('Late');
  expect(tip()).toBeUndefined();
});

test('a mark of other code stays until the value changes', async () => {
  const field = draw({ messagePlace: 'side' });
  field.markInvalid('Name <b>taken</b>');
  // Leaving without an edit doesn't check the value, which would be valid and so wipe the mark.
  field.focus();
  await leave();
  // The tags come back as plain characters, so the message was written as text and not parsed as
  // HTML.
  expect(message(field)).toBe('Name <b>taken</b>');
  await userEvent.type(page.getByLabelText('Name'), 'x');
  expect(field.getMessage()).toBe('');
});

// Each row holds a name, the settings, the value and the expected messages. In the first row both
// the validator and the blank check would fail, but only the validator's message is returned.
test.each<[string, TextFieldSettings, string, string[]]>([
  ['its own check comes first', { validator: () => 'No', allowBlank: false }, '', ['No']],
  ['a check without a message', { validator: () => false, invalidText: 'Bad' }, 'x', ['Bad']],
  ['an allowed blank has no length', { minLength: 3 }, '  ', []],
  ['a short text', { minLength: 3, minLengthText: 'Short' }, 'ab', ['Short']],
  ['a long text', { maxLength: 3 }, 'abcd', ['Name: at most 3']],
  ['a text of a wrong type', { vtype: 'code' }, 'a1', ['No code']],
  ['its own text about the type', { vtype: 'code', vtypeText: 'Bad' }, 'a1', ['Bad']],
  ['a text that misses the pattern', { pattern: /^b/, patternText: 'Not b' }, 'a', ['Not b']],
  ['a text that fits', { minLength: 3, maxLength: 3 }, 'abc', []],
  ['a text whose limits are null', { minLength: null, maxLength: null } as object, 'abc', []],
])('a text is judged: %s', (_, settings, value, messages) => {
  // The table of types is shared by all fields, so the entry must be there before the check; 'a1'
  // fails it because of the digit.
  validationTypes.code = { test: (text) => /^[a-z]*$/.test(text), text: 'No code' };
  expect(draw(settings).getErrors(value)).toEqual(messages);
});

test('characters that a field refuses are dropped while typing, and lines stay', async () => {
  const field = draw({ maskRe: /[a-z]/ }, TextArea);
  await userEvent.type(page.getByLabelText('Name'), 'a1b{Enter}c');
  // The 1 is dropped, while the line break stays although the mask doesn't match it either.
  expect(field.getValue()).toBe('ab\nc');
});

test('a text area grows with its text', () => {
  const field = draw({ grow: true } as object, TextArea);
  expect(field.getHeight()).toBe(40);
  field.setValue('line\n'.repeat(10));
  expect(field.getHeight()).toBeGreaterThan(150);
  // A hundred lines would need more room than ten, but the height stops at 1000.
  field.setValue('line\n'.repeat(100));
  expect(field.getHeight()).toBe(1000);
});

test('a message beside a field moves nothing', () => {
  const field = draw({ messagePlace: 'side' });
  // A string keeps the numbers of this moment, so the two areas are compared by value.
  const area = () => JSON.stringify(field.input.getBoundingClientRect());
  const before = area();
  field.markInvalid('No');
  const icon = field.element.querySelector('.x-form-invalid-icon') as HTMLElement;
  // The icon's right edge falls on the field's own width, so it takes its place inside the field.
  expect([area(), icon.offsetLeft + icon.offsetWidth]).toEqual([before, field.getWidth()]);
});

test('the click that leaves a field reaches its target, although the message below moves that', async () => {
  draw({ allowBlank: false, messagePlace: 'below' }).focus();
  const button = document.createElement('button');
  const press = vi.fn();
  button.onclick = press;
  document.body.append(button);
  const { top } = button.getBoundingClientRect();
  // Pressing the mouse takes the focus from the blank field, and the message that follows pushes
  // the button down. If that happened before the release, the click would miss.
  await userEvent.click(button);
  expect(press).toHaveBeenCalledOnce();
  await expect.element(page.getByText('Name is required.')).toBeVisible();
  // Polled, because the move may come some time after the click.
  await expect.poll(() => button.getBoundingClientRect().top).toBeGreaterThan(top + 10);
});

test('marks and states from before the drawing look the same as later ones', () => {
  const early = new TextField({ value: 'x' });
  // Clears what `draw` adds by default, since the early field has no listeners, label or name.
  const late = draw({ listeners: {}, fieldLabel: undefined, name: undefined });
  for (const field of [early, late]) {
    field.setValue('y');
    field.markInvalid('No');
    field.setReadOnly(true);
    field.setFieldLabel('Label');
    field.disable();
  }
  early.render(document.body);
  const picture = ({ element }: TextField) => {
    // Generated ids differ between any two fields, and `aria-describedby` refers to one, so both
    // go before the nodes are compared.
    for (const part of [element, ...element.children]) part.removeAttribute('id');
    element.firstElementChild?.removeAttribute('aria-describedby');
    return element;
  };
  expect(picture(early).isEqualNode(picture(late))).toBe(true);
  expect([early.getValue(), late.getValue()]).toEqual(['y', 'y']);
});

test('a trigger opens what its field offers, unless the field can not be changed', async () => {
  const open = vi.fn();
  class Picker extends TriggerField {
    /**
     * Assigned only after the base constructor has run, so a handler taken from the prototype
     * earlier would miss it; the method must be looked up at the click.
     */
    override onTriggerClick = open;
  }
  const field = draw({ editable: false } as object, Picker) as Picker;
  const press = () => userEvent.click(page.getByRole('button', { name: 'Open' }));
  await press();
  expect([open.mock.calls.length, document.activeElement]).toEqual([1, field.input]);
  await userEvent.dblClick(page.getByLabelText('Name'));
  // The two clicks of a double click open once, making 2 in all, and the focus has stayed in the
  // field since the first press.
  expect([open.mock.calls.length, heard]).toEqual([2, [['focus']]]);
  field.setReadOnly(true);
  // The click on the read-only input is made for its effect; the count at the end shows that it
  // opened nothing.
  expect([field.trigger.checkVisibility(), field.input.click()]).toEqual([false, undefined]);
  field.setReadOnly(false);
  field.disable();
  field.trigger.click();
  expect(open).toHaveBeenCalledTimes(2);
});

test('a field hears its first event on all elements, and none once it has ended', () => {
  const field = draw();
  const { element, input } = field;
  const steps: string[] = [];
  field.listen(input, 'keydown', () => {
    steps.push('input');
    // Added while the event is still on its way up from the input, so the box must hear that same
    // event.
    field.listen(element, 'keydown', () => void steps.push('box'), { once: true });
  });
  const press = () => input.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }));
  press();
  expect(steps).toEqual(['input', 'box']);

  // No event reaches this field before it ends, so its listener is still waiting to be added;
  // `destroy` must drop that too.
  const unused = draw();
  unused.listen(unused.input, 'keydown', () => void steps.push('unused'));
  for (const one of [field, unused]) {
    one.destroy();
    // The input goes back into the document, so a listener left on it would be heard.
    document.body.append(one.input);
    one.input.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }));
  }
  expect(steps).toEqual(['input', 'box']);
});
