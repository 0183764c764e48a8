import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Store } from '../data/store';
import { dragBy } from '../splitting/dragFixture';
import { CheckSelection } from './checkSelection';
import { GridPanel } from './gridPanel';
import type { GridSettings } from './gridTypes';

let grid: GridPanel;

const data = Array.from({ length: 60 }, (_, place) => ({
  NO: `N-${String(place + 1).padStart(3, '0')}`,
  CITY: place % 2 ? 'Agra' : 'Pune',
  AMT: (place + 1) * 10,
}));

const columns = ['NO', 'CITY', 'AMT'].map((id) => ({
  id,
  dataIndex: id,
  header: id,
  sortable: true,
}));

function open(settings: GridSettings = {}): GridPanel {
  grid = new GridPanel({
    store: new Store({ data }),
    cm: columns.map((column) => ({ ...column })),
    width: 400,
    height: 200,
    renderTo: document.body,
    ...settings,
  });
  return grid;
}

const rows = () => [...grid.body.querySelectorAll<HTMLElement>('.x-grid3-row')];
const textsOf = (column: number) =>
  rows().map((row) => (row as HTMLTableRowElement).cells[column]?.textContent);
const header = (name: string) => page.getByRole('columnheader', { name });
const selected = () =>
  grid
    .getSelectionModel()
    .getSelections()
    .map((row) => String(row.get('NO')).slice(-2));
const marked = () => rows().filter((row) => row.ariaSelected === 'true').length;
const cell = (row: number, column = 0) => grid.getView().getCell(row, column) as HTMLElement;

beforeEach(() => page.viewport(900, 700));

afterEach(() => {
  grid.destroy();
  document.body.replaceChildren();
  document.body.dir = '';
});

test('a grid follows its store and its columns', async () => {
  open();
  const store = grid.getStore();
  const [first] = store.rows;
  const firstLine = rows()[0];
  store.loadData([{ NO: 'N-061' }], true);
  // A further page leaves the rows as they are.
  expect([rows().length, rows()[0] === firstLine]).toEqual([61, true]);
  first?.set('CITY', '<img src=x onerror=alert(1)>');
  expect(textsOf(1)[0]).toBe('<img src=x onerror=alert(1)>');
  if (first) store.remove(first);
  expect([rows()[0]?.dataset.rowIndex, textsOf(0)[0]]).toEqual(['0', 'N-002']);
  const model = grid.getColumnModel();
  model.moveColumn(2, 0);
  expect(textsOf(0)[1]).toBe('30');
  model.setHidden(0, true);
  expect(cell(0).checkVisibility()).toBe(false);
  expect(cell(0, 1).offsetWidth).toBe(102);
  store.removeAll();
  grid.getView().showEmptyText('No entries');
  expect(grid.body.textContent).toContain('No entries');
});
