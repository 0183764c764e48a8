import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import '#kit/styles/styles';
import { addQuickSearch } from './quickSearch';
import { ResponsiveTable } from './responsiveTable';
import type { TableSettings } from './tableTypes';

const columns = [
  { id: 'NO', title: 'Number' },
  { id: 'CITY', title: 'City' },
  { id: 'AMT', title: 'Amount', type: 'amount' },
  { id: 'NOTE', title: 'Note' },
  { id: 'CODE', title: 'Code', isHidden: true },
];

const payments = [
  ['N-1', 'Oslo', '1,000.00', 'b', 'x1'],
  ['N-2', 'Rome', '90.00', 'a', 'x2'],
  ['N-3', 'Bonn', '500.00', 'c', 'oslo'],
];

const rowsOf = (records: string[][], first = 0) =>
  records.map((values, position) => ({
    index: first + position,
    cells: values.map((content) => ({ content })),
  }));

let lifetime: Lifetime;
const onToggle = vi.fn();

function show(settings: Partial<TableSettings> = {}): ResponsiveTable {
  const table = new ResponsiveTable(lifetime, { columns, onToggle, ...settings });
  document.body.replaceChildren(table.element);
  table.showRows(rowsOf(payments));
  return table;
}

const shown = (selector: string) =>
  [...document.querySelectorAll(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent);

const numbers = () => shown('.column_NO');
const row = (index: number) =>
  page.elementLocator(document.querySelectorAll('tbody > tr[data-row-index]')[index] as Element);

beforeEach(async () => {
  await page.viewport(360, 780);
  lifetime = new Lifetime();
  onToggle.mockClear();
});

afterEach(async () => {
  lifetime.end();
  await page.viewport(360, 780);
});

it.each([
  [360, ['Number', 'City'], ['Amount', 'Note', 'Code']],
  [800, ['Number', 'City', 'Amount'], ['Note', 'Code']],
  [1200, ['Number', 'City', 'Amount', 'Note'], ['Code']],
])('at %i px a row opens what the table has no room for', async (width, titles, folded) => {
  await page.viewport(width, 780);
  const table = show();
  expect(shown('th')).toEqual(titles);
  await userEvent.click(page.getByText('Rome'));
  expect(shown('dt')).toEqual(folded);
  expect(shown('dd').at(-1)).toBe('x2');
  expect(table.rowOf(page.getByText('x2').element())).toBe(table.rowAt(1));
  await userEvent.click(page.getByText('Rome'));
  expect(shown('dt')).toEqual([]);
  expect(document.documentElement.scrollWidth).toBe(width);
});

it('the button of a row opens it and says so, where there is something to open', async () => {
  const table = show();
  const button = () => document.querySelector('.row-toggle') as HTMLElement;
  await userEvent.dblClick(button());
  expect(button().ariaExpanded).toBe('true');
  expect(onToggle).toHaveBeenCalledExactlyOnceWith(table.rowAt(0), true);

  const narrow = show({ columns: columns.slice(0, 2) });
  expect(button().checkVisibility()).toBe(false);
  narrow.toggle(narrow.rowAt(0) as HTMLTableRowElement);
  expect(document.querySelector('.row-details')).toBeNull();
});

it('a field keeps its value and its listeners in the details, and opens no row', async () => {
  const input = document.createElement('input');
  const changed = vi.fn();
  input.addEventListener('change', changed);
  const table = show();
  table.showRows([
    { index: 7, cells: ['N-1', 'Oslo', input, '', ''].map((content) => ({ content })) },
  ]);
  await userEvent.click(page.getByText('Oslo'));
  await userEvent.fill(input, '12');
  await userEvent.click(page.getByRole('term').getByText('Note'));
  expect(changed).toHaveBeenCalledOnce();
  expect(input.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex).toBe('7');
  expect(onToggle).toHaveBeenCalledOnce();
  table.closeAll();
  expect(document.querySelector('.column_AMT > input')).toBe(input);
  expect(input.value).toBe('12');
});

it('rows close when the screen turns, but not when the keyboard comes', async () => {
  const table = show();
  table.toggle(table.rowAt(1) as HTMLTableRowElement);
  await page.viewport(360, 400);
  window.dispatchEvent(new Event('resize'));
  expect(shown('dt')).toHaveLength(3);
  await page.viewport(780, 360);
  await expect.poll(() => shown('dt')).toEqual([]);
});

it('sorts amounts by value and keeps the order for later rows, open ones included', async () => {
  const table = show({ kept: 3 });
  table.toggle(table.rowAt(0) as HTMLTableRowElement);
  await userEvent.click(page.getByRole('button', { name: 'Amount' }));
  expect(numbers()).toEqual(['N-2', 'N-3', 'N-1']);
  expect(document.querySelector('.row-details')?.previousElementSibling).toBe(table.rowAt(0));
  await userEvent.click(page.getByRole('button', { name: 'Amount' }));
  expect(numbers()).toEqual(['N-1', 'N-3', 'N-2']);
  table.showRows(rowsOf([...payments, ['N-4', 'Kyiv', '700.00', '', '']]));
  expect(numbers()).toEqual(['N-1', 'N-4', 'N-3', 'N-2']);
  expect(shown('[aria-sort="descending"]')).toEqual(['Amount']);
  table.sort({ columnId: 'CODE', direction: 'ASC' });
  expect(numbers()).toEqual(['N-3', 'N-1', 'N-2', 'N-4']);
});

it('searches the text of all columns or of one, also in details and in later rows', () => {
  const table = show();
  table.toggle(table.rowAt(2) as HTMLTableRowElement);
  table.search(' OSLO ');
  expect(numbers()).toEqual(['N-1', 'N-3']);
  table.search('oslo', 'CITY');
  expect(numbers()).toEqual(['N-1']);
  expect(shown('dt')).toEqual([]);
  table.showRows(rowsOf([...payments, ['N-4', 'Oslo', '', '', '']]));
  expect(numbers()).toEqual(['N-1', 'N-4']);
  table.search('');
  expect(numbers()).toHaveLength(4);
});

it('the line above the table searches as the user types, and in the column chosen', async () => {
  addQuickSearch(lifetime, show(), '7_PAYMENTS');
  const choice = page.getByRole('combobox');
  expect(shown('select')).toEqual(['-- ALL --NumberCityAmountNote']);
  await userEvent.type(page.getByPlaceholder('Search'), 'oslo');
  expect(numbers()).toEqual(['N-1', 'N-3']);
  await userEvent.selectOptions(choice, 'City');
  expect(numbers()).toEqual(['N-1']);
});

it('one that opens all rows does so again with new rows, after a search and when the screen turns', async () => {
  const table = show({ opensAll: true });
  expect(shown('dt')).toHaveLength(9);
  table.showRows(rowsOf(payments.slice(1)));
  expect(shown('dt')).toHaveLength(6);
  table.search('nowhere');
  expect(shown('dt')).toEqual([]);
  table.search('');
  expect(shown('dt')).toHaveLength(6);
  await page.viewport(780, 360);
  await expect.poll(() => shown('dt')).toHaveLength(4);
});

it('a line of text or a footer takes the whole width', () => {
  const table = show({ lead: document.createElement('input') });
  table.showFooter(document.createTextNode('More'), 'vq-force-show');
  table.showFooter(document.createTextNode('Next'), 'vq-force-show');
  table.showNote('No payments');
  expect(shown('tbody, tfoot')).toEqual(['No payments', 'Next']);
  expect(document.querySelector('.no-data')?.clientWidth).toBe(table.element.clientWidth);
  expect(shown('th')).toHaveLength(2);
});

it('the whole cell of a box takes the tap, and opens no row', async () => {
  const box = () => Object.assign(document.createElement('input'), { type: 'checkbox' });
  const table = show({ lead: box() });
  const lead = box();
  const [row] = table.showRows([{ index: 0, cells: [], lead }]);
  await userEvent.click(row?.cells[0] as Element, { position: { x: 3, y: 3 } });
  expect(lead.checked).toBe(true);
  expect(onToggle).not.toHaveBeenCalled();
});

it('values are text, never markup', () => {
  show().showRows(rowsOf([['<img src=x>', '', '', '', '']]));
  expect(numbers()).toEqual(['<img src=x>']);
  expect(row(0).element().querySelector('img')).toBeNull();
});
