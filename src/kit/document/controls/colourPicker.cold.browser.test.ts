/*
 * Runs the colour picker in a real browser, together with its library. The picker element is made
 * once, at the first opening, and the second test reuses it, so the clash of ids counts only while
 * the first test stays first.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Component } from '#core/components/component';
import { addColourPicker } from './colourPicker';

test('the picker opens, although a text has the ids of its parts', () => {
  const ids = ['clr-picker', 'clr-color-area', 'clr-color-value'];
  const text = ids.map((id) => `<i id="${id}"></i>`).join('');
  document.body.innerHTML = `<p contenteditable="true">${text}</p><input value="#aabbcc">`;
  const input = document.querySelector('input') as HTMLInputElement;
  const onPick = vi.fn();
  addColourPicker(new Component(), input, onPick);
  input.click();
  // Classes find the picker, since the text holds the same ids and comes earlier on the page.
  const picker = document.querySelector('.clr-picker.clr-open');
  const value = picker?.querySelector('input') as HTMLInputElement;
  expect(value.value).toBe('#aabbcc');
  value.value = '#112233';
  // Setting a value from code fires no event.
  value.dispatchEvent(new Event('change', { bubbles: true }));
  picker?.querySelector<HTMLElement>('.clr-close')?.click();
  expect(onPick).toHaveBeenCalledWith('#112233');
  expect([...document.querySelectorAll('i')].map(({ id }) => id)).toEqual(ids);
});

test('Escape closes the picker, and leaves the dialog around it open', async () => {
  document.body.innerHTML = '<dialog><input value="#aabbcc"></dialog>';
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  const input = document.querySelector('input') as HTMLInputElement;
  dialog.showModal();
  addColourPicker(new Component(), input, () => {});
  input.click();
  expect(document.querySelector('.clr-open')).not.toBeNull();
  // The capturing listener on the document takes this key before the dialog can close. It ends
  // with the opening, so the next Escape reaches the dialog.
  await userEvent.keyboard('{Escape}');
  expect([document.querySelector('.clr-open'), dialog.open]).toEqual([null, true]);
  await userEvent.keyboard('{Escape}');
  expect(dialog.open).toBe(false);
});
