/*
 * Drives a select box in a real browser with keys and the mouse, and compares its value, its open
 * state and its `select` events after each step.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { SelectBox } from './selectBox';

// Removes the rendered fields, so that a search for an option can't find one of an earlier test.
afterEach(() => document.body.replaceChildren());

test('a script learns what the user types, and turns the pages of the list', async () => {
  const select = vi.fn();
  const rows = Array.from({ length: 40 }, (_, index) => [`K${index}`, `Row ${index}`]);
  const field = new SelectBox({
    store: rows,
    editable: true,
    listeners: { select },
    renderTo: document.body,
  });
  field.focus();
  await userEvent.keyboard('ro');
  // Both letters join the term, but the base class only keeps it, so no row is chosen.
  expect([field.lastSearchTerm, field.getValue(), field.isExpanded()]).toEqual(['ro', '', false]);
  // The term is emptied by a timer, after 1000 ms without a key by default, hence the polling.
  await expect.poll(() => field.lastSearchTerm).toBe('');

  field.selectNextPage();
  expect(select).not.toHaveBeenCalled();
  await userEvent.keyboard('{ArrowDown}');
  const { rowsPerPage = 0 } = field;
  expect(rowsPerPage).toBeGreaterThan(5);
  await userEvent.keyboard('{End}{PageUp}');
  // End reaches index 39 and PageUp goes back one page: with 10 rows a page, the value is K29.
  expect([field.getValue(), field.isExpanded()]).toEqual([`K${39 - rowsPerPage}`, true]);
  await userEvent.keyboard('{Escape}');
  field.selectFirst();
  field.selectNextPage();
  expect([field.getText(), field.isExpanded()]).toEqual([`Row ${rowsPerPage}`, false]);
});

test('a press on one entry that ends over another chooses the second', async () => {
  const select = vi.fn();
  const store = [
    ['1', 'Baku'],
    ['2', 'Bern'],
  ];
  const field = new SelectBox({ store, listeners: { select }, renderTo: document.body });
  field.expand();
  const entry = (name: string) => page.getByRole('option', { name });
  await userEvent.dragAndDrop(entry('Baku'), entry('Bern'));
  expect([field.getText(), field.isExpanded()]).toEqual(['Bern', false]);
  field.expand();
  await userEvent.click(entry('Baku'));
  // The drag and the click count once each, so the press on Baku during the drag reported no
  // choice.
  expect([field.getText(), select.mock.calls.length]).toEqual(['Baku', 2]);
});
