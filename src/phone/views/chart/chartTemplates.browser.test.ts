/*
 * Renders the two table templates of a chart and compares the cells with the data given. Each
 * table is drawn into the page itself, where the styles of its rows can be read back.
 */
import 'templates:jqtbs_UITEMPLATES';
import { expect, it } from 'vitest';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';

function draw(name: string, data: object): HTMLTableElement {
  document.body.innerHTML = templates[name]?.(data) ?? '';
  return document.querySelector('table') as HTMLTableElement;
}

/**
 * Turns a table into an array of rows of cell texts, head included, so one comparison covers
 * order, content and missing cells.
 */
const textsIn = ({ rows }: HTMLTableElement) =>
  [...rows].map(({ cells }) => [...cells].map(({ textContent }) => textContent));

it('the data of a chart stand in rows of two shades', () => {
  const column = (FLD_COLUMN_ID: string) => ({
    FLD_COLUMN_ID,
    FLD_COLUMN_DISPLAY_NAME_KEY: `${FLD_COLUMN_ID} name`,
  });
  // Cells follow the order of the columns, not that of the keys in a record. A missing value
  // leaves its cell empty, but a zero is shown as 0.
  const table = draw('chartGrid', {
    viewId: 'V1',
    columns: [column('CITY'), column('SALES')],
    viewData: [{ SALES: 5, CITY: '<b>Pune</b>' }, { CITY: 'Nashik' }, { SALES: 0 }],
  });
  expect(table.id).toBe('V1_CHART_GRID');
  expect(textsIn(table)).toEqual([
    ['CITY name', 'SALES name'],
    ['<b>Pune</b>', '5'],
    ['Nashik', ''],
    ['', '0'],
  ]);
  const shades = [...(table.tBodies[0]?.rows ?? [])].map(({ style }) => style.backgroundColor);
  // The shades alternate by row, so the third row has that of the first.
  expect(shades).toEqual(['rgb(214, 214, 214)', 'rgb(238, 238, 238)', 'rgb(214, 214, 214)']);
});

it('a list of a chart has a head and its rows', () => {
  const rows = [[{ rowValue: 'Pune' }, { rowValue: 5 }]];
  const table = draw('charttolistswitchlist', {
    header: [{ col: 'City' }, { col: 'Sales' }],
    rows,
  });
  expect(textsIn(table)).toEqual([
    ['City', 'Sales'],
    ['Pune', '5'],
  ]);
});
