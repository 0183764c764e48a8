/*
 * Operates the browser's dialogs with real clicks and keys and checks what their callbacks
 * receive. One mock serves as the callback in all tests and is cleared after each. The same hook
 * checks that no dialog is left on the page.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { offerBackKey } from '../../lifeCycle/backKey';
import { contacts } from './addressBook';
import { dialogs, listPicker } from './dialogs';

const answered = vi.fn();

afterEach(() => {
  // A dialog that outlives its answer would lie over the next test's, so each test must end with
  // none.
  expect(document.querySelector('dialog')).toBeNull();
  answered.mockClear();
});

// Buttons count from 1 in the order given, and 0 means that the question was dismissed without
// one.
test.each([
  ['Logout', 1],
  ['Cancel', 2],
  ['{Escape}', 0],
])('a question answers %s with %i', async (choice, number) => {
  dialogs.confirm('Do you want to <b>Logout</b> ?', answered, 'Confirm', ['Logout', 'Cancel']);
  // The tags are expected as visible text, since a message is not read as markup.
  await expect.element(page.getByText('Do you want to <b>Logout</b> ?')).toBeVisible();
  // The number 0 belongs to no button, so that case presses the key instead.
  if (number) await page.getByRole('button', { name: choice }).click();
  else await userEvent.keyboard(choice);
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith(number));
});

test("the browser's back key dismisses a question, and only that", async () => {
  dialogs.confirm('Leave?', answered, 'Confirm', ['Yes', 'No']);
  // True says that something took the back key, here the open question. Once it has closed, the
  // same call gives false, and the key is free for others.
  expect(offerBackKey()).toBe(true);
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith(0));
  expect(offerBackKey()).toBe(false);
});

test('a prompt proposes a text and gives the one typed', async () => {
  dialogs.prompt('Server', answered, 'Server Details', ['Ok'], 'http://old');
  const field = page.getByRole('textbox');
  await expect.element(field).toHaveValue('http://old');
  await field.fill('http://new');
  // Enter in the field counts as the first button, so the callback gets 1 together with the typed
  // text.
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith(1, 'http://new'));
});

test('a list is picked from, or left alone', async () => {
  const cancelled = vi.fn();
  const items = [
    { text: 'Home Loan', value: 'home' },
    { text: 'Gold Loan', value: 'gold' },
  ];
  // The preselected value is the second item. Done without a change must return "gold" and not the
  // first entry.
  const show = () =>
    listPicker.show({ title: 'Loan', items, selectedValue: 'gold' }, answered, cancelled);
  show();
  await page.getByRole('button', { name: 'Done' }).click();
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith('gold'));
  show();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await vi.waitFor(() => expect(cancelled).toHaveBeenCalledOnce());
});

test('a contact that was saved can be picked by its number', async () => {
  const contact = { displayName: 'Asha', mobileNumber: '5550100', workNumber: '5550101' };
  // The contact has to be stored before the list is opened, because the choices are read at that
  // moment.
  await new Promise((resolve) => contacts.create(contact, resolve, resolve));
  contacts.pickPhoneNumber(answered, answered);
  // The label joins name and number, while the callback gets the number alone.
  await page.getByRole('combobox').selectOptions('Asha 5550101');
  await page.getByRole('button', { name: 'Done' }).click();
  await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith('5550101'));
  // Contacts are kept in local storage and would otherwise remain for later tests.
  localStorage.clear();
});
