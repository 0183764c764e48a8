/*
 * Checks the cell texts that listTable and groupTables make from small print models. The cell
 * tests put one value into a model with a single column and read back that cell, so only the type
 * and the currency links vary. Currencies, date format and texts live in shared objects that are
 * filled before each test, and the expected texts depend on them.
 */
import { beforeEach, expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { currencies } from '#metadata/holders/currencies';
import { preferences } from '#metadata/preferences/preferences';
import { groupTables, listTable } from './previewTables';
import type { GroupPrintModel, ListPrintModel } from './printModels';

// INR has two decimals and JPY has none, so the result shows whether an amount took the default
// currency or the one in its record.
beforeEach(() => {
  currencies.setCurrDecimalPlaceList({ INR: '2', JPY: '0' });
  currencies.setDefaultCurrency('INR');
  preferences.setDateFormatJson({
    datePositionOne: 'yyyy',
    dateSeparatorOne: '-',
    datePositionTwo: 'MM',
    dateSeparatorTwo: '-',
    datePositionThree: 'dd',
  });
  VRB.addBundle('orders', { LBL_OPEN: 'Still open' });
});

const model = (type: string, linkedCurrColums?: Record<string, string>): ListPrintModel => ({
  getMode: () => 'grid',
  storeParamGrid: {},
  columnHeadersGrid: ['Value'],
  columnHeaderIDGrid: ['V'],
  columnDataTypeGrid: [type],
  linkedCurrColums,
  viewBundleKey: 'orders',
});

/**
 * The record has a currency in every case, but it counts only when the links map V to CCY.
 */
const printed = (type: string, V: unknown, linked?: Record<string, string>) =>
  listTable(model(type, linked), [{ V, CCY: 'JPY' }]).rows[0]?.[0];

// Zero counts as a value, while an empty string and undefined print as the dashes. Dates are read
// day first, so 05/06/2026 is the fifth of June.
it.each([
  ['float', '1,234.5', '1,234.50'],
  ['eqccy', 0, '0.00'],
  ['float', '', '--'],
  ['float', 'on request', 'on request'],
  ['int', 0, '0'],
  ['string', '', '--'],
  ['string', '<b>x</b>', '<b>x</b>'],
  ['date', '05/06/2026', '2026-06-05'],
  ['date', '05/06/2026 10:30 PM', '2026-06-05 10:30 PM'],
  ['time', '10:30', '10:30'],
  ['date', undefined, '--'],
  ['translatedvalue', 'OPEN', 'Still open'],
  ['translatedvalue', 'LATE', 'LATE'],
])('a value of type %s, %j, prints as "%s"', (type, value, text) => {
  expect(printed(type, value)).toBe(text);
});

it('an amount has the decimals of its own currency, and one without a currency stays empty', () => {
  expect(printed('float', '-1234.5', { V: 'CCY' })).toBe('-1,234');
  // The links are not empty but lack V, so the amount stays blank. The int below ignores the
  // links, because its type is not an amount.
  expect(printed('float', '-1234.5', { OTHER: 'CCY' })).toBe('');
  expect(printed('int', 5, { OTHER: 'CCY' })).toBe('5');
});

it('a negative amount stands in brackets where its sign is not wanted', () => {
  preferences.setNegativeSignInAmountColumn(false);
  expect(printed('float', '-1234.5')).toBe('(1,234.50)');
  // This also leaves the sign switched on for later tests, since beforeEach does not set this
  // preference.
  preferences.setNegativeSignInAmountColumn(true);
  expect(printed('float', '-1234.5')).toBe('-1,234.50');
});

it('a grouped list has the same rows at each print', () => {
  const groups: GroupPrintModel = {
    columnHeaders: ['group', 'No.', 'Amount'],
    collapseData: [[['', 'N-1', '10.00']], [['', 'N-2', '20.00'], ['', 'N-3', ''], 'Shipped']],
    primarilyGroupedBy: 'New',
    amountColumnIndices: [2],
  };
  const columns = [
    { title: '', isAtEnd: false },
    { title: 'No.', isAtEnd: false },
    { title: 'Amount', isAtEnd: true },
  ];
  const tables = [
    { caption: 'Group New', table: { columns, rows: [['--', 'N-1', '10.00']] } },
    {
      caption: 'Group Shipped',
      table: {
        columns,
        rows: [
          ['--', 'N-2', '20.00'],
          ['--', 'N-3', '--'],
        ],
      },
    },
  ];
  expect(groupTables(groups)).toEqual(tables);
  // The second call would fail if the first had taken the title 'Shipped' out of the model,
  // because the row of N-3 would then be read as the title.
  expect(groupTables(groups)).toEqual(tables);
});
