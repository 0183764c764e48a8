/*
 * Checks in a real browser how a file is chosen and dropped again, and how a group of fields
 * folds. Each test draws into the body of the page, which is emptied afterwards, and finds its
 * inputs by role and label.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../fields/textField';
import { FieldSet } from './fieldSet';
import { FileField } from './fileField';

afterEach(() => {
  document.body.replaceChildren();
});

test('a user chooses a file in a titled group of fields, and code empties the field', async () => {
  const change = vi.fn();
  const field = new FileField({
    name: 'picture',
    fieldLabel: 'JPG | GIF only',
    allowBlank: false,
    listeners: { change },
  });
  // The group is found by the literal tags, so the title has to appear as text and not as markup.
  const title = '<i>Upload Picture</i>';
  new FieldSet({ title, width: 400, items: [field], renderTo: document.body });
  const input = page.getByRole('group', { name: title }).getByLabelText('JPG | GIF only');
  expect([field.getValue(), field.validate()]).toEqual(['', false]);

  const file = new File(['x'], 'me.png');
  await userEvent.upload(input, file);
  expect([field.getValue(), field.file?.size, field.getMessage()]).toEqual(['me.png', 1, '']);
  // The upload has already reported its change, so leaving the field must not report it a second
  // time.
  (input.element() as HTMLElement).focus();
  (input.element() as HTMLElement).blur();
  expect(change).toHaveBeenCalledExactlyOnceWith(field, 'me.png', '');

  field.reset();
  expect([field.getValue(), field.file]).toEqual(['', undefined]);
  field.setReadOnly(true);
  // Cancelling the click is what keeps the browser's file dialog shut.
  const click = new MouseEvent('click', { cancelable: true });
  input.element().dispatchEvent(click);
  expect(click.defaultPrevented).toBe(true);
});

test('a group opens and closes, and keeps what was entered', async () => {
  const items = [{ xtype: 'textfield', fieldLabel: 'Name', value: 'Ann' }];
  const set = new FieldSet({ title: 'Buyer', collapsible: true, items, renderTo: document.body });
  await userEvent.click(page.getByRole('button', { name: 'Collapse' }));
  expect(page.getByLabelText('Name').element().checkVisibility()).toBe(false);
  set.expand();
  expect((page.getByLabelText('Name').element() as HTMLInputElement).value).toBe('Ann');
});
