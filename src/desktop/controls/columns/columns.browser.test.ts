/*
 * Puts values through the registered column types in a browser, and checks the text, markup and
 * styles of the resulting cells. Importing the columns module registers the types, so columnOf can
 * create one by its type name. draw then renders a value into a loose paragraph, and read reduces
 * that to its text. The date format, bundles, currencies and preferences are global state that
 * these tests share.
 */
import { beforeAll, expect, test } from 'vitest';
import '#core/operations';
import '#metadata/viewBase';
import { VRB } from '#core/texts/resourceBundle';
import { currencies } from '#metadata/holders/currencies';
import { preferences } from '#metadata/preferences/preferences';
import { setText } from '../../toolkit/base/setContent';
import { Row } from '../../toolkit/data/row';
import { type Column, createColumn } from '../../toolkit/grid/column';
import { ColumnModel } from '../../toolkit/grid/columnModel';
import './columns';

interface Drawn {
  element: HTMLElement;
  css: string;
}

/**
 * Given settings come last and so can replace the id and the width. At about 6.2 pixels a letter,
 * a width of 200 holds 32 letters, which keeps the short texts of the table whole.
 */
const columnOf = (xtype: string, settings: object = {}) =>
  createColumn({ id: 'C', xtype, width: 200, ...settings }) as Column;

/** Draws a value into an element, as a grid does. */
function draw(column: Column, value: unknown, record = new Row({}), grid?: unknown): Drawn {
  const element = document.createElement('p');
  const look = { css: '' };
  // Row 3 and column 4 are fixed here, and later expectations such as the id ending in "_3_4"
  // depend on them.
  setText(element, column.draw(value, look, record, 3, 4, undefined, grid));
  return { element, css: look.css };
}

const read = (xtype: string, value: unknown, settings?: object) =>
  draw(columnOf(xtype, settings), value).element.textContent;

beforeAll(() => {
  // The month comes first here but second in the server's dates, so a date that was passed on
  // unconverted would fail its test.
  preferences.setDateFormatJson({
    datePositionOne: 'MM',
    dateSeparatorOne: '/',
    datePositionTwo: 'dd',
    dateSeparatorTwo: '/',
    datePositionThree: 'yyyy',
  });
  VRB.addBundle('columns', { LBL_STATUS: 'State', LBL_NEW: 'Fresh &amp; new' });
  // Serves as the fallback when rbKey names no known bundle: OPEN is found here, while NEW isn't
  // and reads "?LBL_NEW?".
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_OPEN: 'Open' });
});

const choices = [
  ['A', 'Accepted'],
  ['R', 'Refused'],
];

// Some rows guard an edge. 31/02/2021 fits none of the server's patterns, so it comes back
// unchanged. "CITY::::a::::b" gives up its first part as the column id, and the other parts are
// joined again with the mark. 260 is a count and skips the amount format, which would add
// decimals. "X &amp; Y" matches no choice, so the value itself is decoded and shown.
test.each([
  ['varnelcolumn', "<b>O'Brien</b>", "<b>O'Brien</b>", {}],
  ['varnelcolumn', 'Tea &amp; &lt;b&gt;', 'Tea & <b>', {}],
  ['varnelcolumn', 0, '0', {}],
  ['varneldate', '05/03/2021', '03/05/2021', {}],
  ['varneldate', new Date(2021, 2, 5), '03/05/2021', {}],
  ['varneldate', '31/02/2021', '31/02/2021', {}],
  ['varneldatetime', '05/03/2021 14:07:09', '2021-03-05 14:07', { format: 'Y-m-d H:i' }],
  ['varneldatetime', '05/03/2021 14:07:09 PM', '05/03 14:07', { format: 'd/m H:i' }],
  ['varneldatetime', '05/03/2021 02:07:09 PM', '02:07 PM', { format: 'h:i A' }],
  ['varnelrate', '.5', '0.5', {}],
  ['varnelrate', 1.5, '1.5', {}],
  ['varnelpercentage', 12, '12 %', {}],
  ['varnelamount', '-1,234.5', '-1,234.50', {}],
  ['varnelamount', 'on&#32;request', 'on request', {}],
  ['varnelamount', 260, '260', { isCount: true }],
  ['varnelgroupcolumn', 'STATUS::::A &amp; B', 'State : A & B', { rbKey: 'columns' }],
  ['varnelgroupcolumn', 'CITY::::a::::b', '?CITY? : a::::b', { rbKey: 'columns' }],
  ['varneltranslatedvalue', 'NEW', 'Fresh & new', { rbKey: 'columns' }],
  ['varneltranslatedvalue', 'OPEN', 'Open', { rbKey: 'no such bundle' }],
  ['varneltranslatedvalue', 'NEW', '?LBL_NEW?', {}],
  ['varnelcombolist', 'R', 'Refused', { store: choices }],
  ['varnelcombolist', 'X &amp; Y', 'X & Y', { store: choices }],
])('a cell of type %s reads %s as %s', (xtype, value, text, settings) => {
  expect(read(xtype, value, settings)).toBe(text);
  // An empty value never gets as far as showValue, so the replacement text must appear whatever
  // the type and its settings.
  expect(read(xtype, '', settings)).toBe('--');
});

test('a text that is too long for its column is cut off, and its tip has all of it', () => {
  // The tags, quotes and ampersand must survive both as cell text and inside the tip's attribute.
  const name = `<b>O'Brien</b> "&"`;
  const { element } = draw(columnOf('varnelcolumn', { width: 20 }), name);
  const cell = element.querySelector<HTMLElement>('.quorvel-grid-cell');
  expect([cell?.textContent, cell?.dataset.originalTitle]).toEqual([name, name]);
  expect(element.querySelector('b')).toBeNull();
  // Twenty letters need 124 pixels.
  const isCut = (width: number) =>
    draw(columnOf('varnelcolumn', { width }), 'x'.repeat(20)).element.children.length > 0;
  // fitCell returns a plain string if the text fits, so a child element means that it was cut. The
  // comparison includes equality: 124 pixels are just enough, 123 are not.
  expect([isCut(123), isCut(124)]).toEqual([true, false]);
});

test('a drill-down column shows links', () => {
  const { element } = draw(columnOf('varnelcolumn', { drillDownReq: 'Y' }), '<i>1</i>');
  // The text fits, so the link holds it directly, without the inner element for cut texts.
  expect(element.innerHTML).toBe('<a class="tlink">&lt;i&gt;1&lt;/i&gt;</a>');
});

test('columns stand where their users want them', () => {
  const sideOf = (xtype: string, settings: object) => columnOf(xtype, settings).align;
  expect(sideOf('varneldate', {})).toBe('end');
  expect(sideOf('varneldate', { alignment: 'RIGHT' })).toBe('end');
  expect(sideOf('varneldatetime', { alignment: 'LEFT' })).toBe('start');
  expect(sideOf('varneldate', { alignment: 'CENTER' })).toBe('center');
  expect(sideOf('varnelpercentage', {})).toBe('end');
  // This type takes align, not alignment. Its default of "right" is spread before the settings, so
  // a given "left" wins.
  expect(sideOf('varnelpercentage', { align: 'left' })).toBe('start');
});

test('an amount has the currency of its record, and perhaps no sign', () => {
  currencies.setCurrDecimalPlaceList({ JPY: '0' });
  const column = columnOf('varnelamount', {
    LINKED_SOURCE_CCY: 'CCY',
    FLD_APPEND_CURRENCY_MODE: 'PREFIX',
  });
  // LINKED_SOURCE_CCY names the field that holds the currency, not the currency itself. JPY has no
  // decimals, hence "1,200" and not "1,200.00".
  const record = new Row({ CCY: 'JPY' });
  expect(draw(column, '-1200', record).element.textContent).toBe('JPY -1,200');
  preferences.setNegativeSignInAmountColumn(false);
  // The same column is drawn again, since the preference is read for each cell and not once in
  // construct.
  expect(draw(column, '-1200', record).element.textContent).toBe('JPY 1,200');
  // Later tests would lose their minus signs if this stayed off.
  preferences.setNegativeSignInAmountColumn(true);
});

test('check boxes and marks say what a record is', () => {
  const boxes = columnOf('varnelcheck', { disable: true, header: 'Paid' });
  const { element, css } = draw(boxes, true);
  const box = element.querySelector('div');
  // This class goes to the look of the cell, while the classes below belong to the box inside it.
  expect(css).toContain('x-grid3-check-col-td');
  expect(box?.className).toBe('x-grid3-check-col-on x-grid3-check-disabled x-grid3-cc-C');
  expect([box?.ariaChecked, box?.ariaLabel]).toEqual(['true', 'Paid']);
  // The selector matches whole class names, so a ticked box with "x-grid3-check-col-on" wouldn't
  // be found.
  expect(draw(boxes, 'N').element.querySelector('.x-grid3-check-col')).not.toBeNull();
  const marks = columnOf('varnelcontext');
  // The quote in the record's id must not end the id attribute early.
  expect(draw(marks, 'Y', new Row({}, {}, 'r"1')).element.querySelector('.context')?.id).toBe(
    'r"1_3_4',
  );
  // This type overrides showCell, so an unmarked record gets a space and not the replacement text.
  expect(draw(marks, 'N').element.innerHTML).toBe(' ');
});

test('the icons of a record run their own handlers', () => {
  const calls: unknown[][] = [];
  const items = [
    { iconCls: 'flaticon-edit', tooltip: 'Edit "it"' },
    {
      getClass: (_value: unknown, _cell: unknown, { data }: Row) => String(data.STATE),
      handler: (...given: unknown[]) => calls.push(given),
    },
  ];
  const column = columnOf('contextcolumn', { items });
  const { element } = draw(column, '<b>1</b>', new Row({ STATE: 'is-open' }));
  const icons = [...element.querySelectorAll('button')];
  expect(element.textContent).toBe('<b>1</b>');
  expect(icons.map(({ className }) => className)).toEqual([
    'x-action-col-icon x-action-col-0',
    'x-action-col-icon x-action-col-1',
  ]);
  expect(icons[0]?.dataset.originalTitle).toBe('Edit "it"');
  expect(icons[1]?.querySelector('.is-open')).not.toBeNull();
  element.addEventListener('click', (event) => column.processEvent('click', event, 'grid', 3, 4));
  for (const icon of icons) icon.click();
  // Both icons are clicked, but the first has no handler, so one call is expected.
  expect(calls).toEqual([['grid', 3, 4, items[1], expect.any(Event)]]);
});

test('a property reads as its own column would show it', () => {
  const cm = new ColumnModel([
    { id: 'DUE', xtype: 'varneldate' },
    { id: 'VALUE', xtype: 'varnelpropertyvalue' },
  ]);
  const grid = { cm };
  // The field's name goes into the second argument of Row, because the column looks for
  // PARTICULARS in the record's json and not in its data.
  const readProperty = (PARTICULARS: string, value: string) =>
    draw(cm.columnAt(1) as Column, value, new Row({}, { PARTICULARS }), grid).element.textContent;
  expect(readProperty('DUE', '05/03/2021')).toBe('03/05/2021');
  expect(readProperty('NONE', '05/03/2021')).toBe('05/03/2021');
  // Here the column finds itself. It must then decode the value on its own, since drawing through
  // the source would never end.
  expect(readProperty('VALUE', '<b>1</b> &amp; 2')).toBe('<b>1</b> & 2');
});

test('a template shows the values of the record as text', () => {
  // The template arrives encoded, and construct has to turn it into markup before it is compiled.
  const tpl = '&lt;em&gt;{{NAME}}&lt;&bsol;em&gt; {{CITY}}';
  const record = new Row({ NAME: '<b>', CITY: '<img src=x onerror=alert(1)>' });
  const { element } = draw(columnOf('varneltemplatecolumn', { tpl }), '', record);
  expect(element.textContent).toBe('<b> <img src=x onerror=alert(1)>');
  // Only the template's own tag became an element; the tags in the record's values stayed text.
  expect([...element.children].map(({ localName }) => localName)).toEqual(['em']);
});

test('no cell of a list is blank, whatever its renderer returns', () => {
  const { columnModel } = VQ.listview as { columnModel: typeof ColumnModel };
  const renderer = function (this: unknown, value: unknown) {
    return `${this}${value}`.trim();
  };
  // The scope is a space, which trim removes. If it were lost on the way to the renderer, other
  // letters would precede the "x".
  const model = new columnModel([{ id: 'A' }, { id: 'B', renderer, scope: ' ' }]);
  const readAll = (value: string) =>
    model.columns.map((column) => draw(column, value).element.textContent);
  expect([readAll(''), readAll('x')]).toEqual([
    ['--', '--'],
    ['x', 'x'],
  ]);
});

test('what the renderer of a script writes is markup, and a value that it returns stays a text', () => {
  const { columnModel } = VQ.listview as { columnModel: typeof ColumnModel };
  // Covers both kinds of result: new markup for "late", and otherwise the very value that was
  // passed in.
  const renderer = (value: unknown) =>
    value === 'late' ? '<b onclick="alert(1)">Late</b> &amp; open' : (value as string);
  // Assigning after construct replaces the typed renderer together with its returnsText mark, so
  // this column must behave like one with a script's renderer.
  const replaced = Object.assign(columnOf('varnelcolumn'), { renderer });
  const columns = [
    ...new columnModel([{ renderer }]).columns,
    createColumn({ renderer }),
    replaced,
  ];
  for (const column of columns) {
    const { element } = draw(column as Column, 'late');
    document.body.append(element);
    expect(element.querySelector('b')?.outerHTML).toBe('<b>Late</b>');
    expect(element.textContent).toBe('Late & open');
    element.remove();
    expect(draw(column as Column, '<i>1</i> &amp; 2').element.textContent).toBe('<i>1</i> & 2');
  }
});
