import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { element } from '#kit/document/element';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { answerLists, openList as openTable, parcels } from '../classic/listFixture';
import { openList as openPaging } from '../paging/pagingFixture';

const template = { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '{{record.0.VALUE}} <button>Pay</button>' };
const rowsOf = '[data-grid-records], .ws-list-row';

const firstOf = (root: Element, selector: string) =>
  root.querySelector<HTMLElement>(selector) ?? expect.fail(`No ${selector}`);

const numbersIn = (list: Element) =>
  [...list.querySelectorAll(rowsOf)].map(({ textContent }) => /N-\d/.exec(textContent)?.[0]);

const focusedNumber = () =>
  /N-\d/.exec(document.activeElement?.closest(rowsOf)?.textContent ?? '')?.[0];

it.each([
  ['a table', () => openTable()],
  ['a table with rows from a template', () => openTable(template)],
  ['a paging list', () => openPaging()],
  ['a paging list with rows from a template', () => openPaging(template)],
])(
  '%s returns the focus to the record that had it, or to the one in its place',
  async (_, open) => {
    VWEH.registerHandler('L1', VWEC.ROW_CLICK, () => {});
    onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.ROW_CLICK));
    const [first, second, third] = parcels as [object, object, object];
    await answerLists(
      { records: [first, second] },
      { records: [third, first] },
      { records: [third, second] },
    );
    const view = open();
    const shows = (...numbers: string[]) =>
      vi.waitFor(() => expect(numbersIn(view.elem)).toEqual(numbers));
    await shows('N-1', 'N-2');
    firstOf(view.elem, `:is(${rowsOf}):is([tabindex]), .ws-list-row button`).focus();
    expect(focusedNumber()).toBe('N-1');
    view.refresh();
    await shows('N-3', 'N-1');
    await vi.waitFor(() => expect(focusedNumber()).toBe('N-1'));
    view.refresh();
    await shows('N-3', 'N-2');
    await vi.waitFor(() => expect(focusedNumber()).toBe('N-2'));
  },
);

it('a user who turns pages by keys stays at the arrow, and a window gives the focus back to a new row', async () => {
  await answerLists({ total: 9 });
  const view = openTable({ ...template, FLD_RECORDS_PER_PAGE: '3' });
  const next = () => firstOf(view.elem, '.next a');
  await vi.waitFor(next);
  const before = next();
  before.focus();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(before.isConnected).toBe(false));
  await vi.waitFor(() => expect(document.activeElement).toBe(next()));

  const button = firstOf(view.elem, '.ws-list-row:nth-child(2) button');
  button.focus();
  const dialog = document.body.appendChild(element('div', { class: 'modal' }));
  onTestFinished(() => dialog.remove());
  openWindow(dialog);
  view.refresh();
  await vi.waitFor(() => expect(button.isConnected).toBe(false));
  await vi.waitFor(() => expect(numbersIn(view.elem)).toHaveLength(3));
  closeWindow(dialog);
  expect(focusedNumber()).toBe('N-2');
});

it.each([
  ['a table', openTable],
  ['a paging list', openPaging],
])('%s leaves the focus alone if the user has gone on after a failed load', async (_, open) => {
  const [first, second] = parcels as [object, object];
  await answerLists({ records: [first] }, { status: 500 }, { records: [second] });
  const view = open(template);
  const shows = (number: string) =>
    vi.waitFor(() => expect(numbersIn(view.elem)).toEqual([number]));
  await shows('N-1');
  const button = firstOf(view.elem, '.ws-list-row button');
  button.focus();
  view.refresh();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await vi.waitFor(() => expect(document.activeElement).toBe(button));
  button.blur();
  view.refresh();
  await shows('N-2');
  // The rows give the focus back once all of them are there.
  await new Promise((resolve) => setTimeout(resolve));
  expect(document.activeElement).toBe(document.body);
});
