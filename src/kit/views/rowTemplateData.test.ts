/*
 * Checks how records become the data of a row template and how single values become text. The
 * first test sends two records through rowColumns and rowTemplateData, while the value cases call
 * rowValue directly. Spies set up before each test supply the decimal places and the default
 * currencies.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { needs } from '#core/needs';
import { preferences } from '#metadata/preferences/preferences';
import type { Column } from '#workspace/widgets/viewRecords';
import { rowColumns, rowTemplateData, rowValue } from './rowTemplateData';

const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_VISIBLE_IND: 'Y',
  FLD_HIDDEN_IND: 'N',
  ...more,
});

/**
 * NO and CITY form the row, since a missing FLD_HIDDEN_IND counts as "N" whatever FLD_VISIBLE_IND
 * says. NOTE goes to the details, and KEY is only passed along as hidden.
 */
const columns = [
  column('NO'),
  column('CITY', { FLD_VISIBLE_IND: 'N', FLD_HIDDEN_IND: undefined }),
  column('NOTE', { FLD_HIDDEN_IND: 'Y' }),
  column('KEY', { FLD_HIDDEN_IND: 'Y', FLD_VISIBLE_IND: 'N' }),
];

const records = [
  { NO: '1', CITY: 'Pune', NOTE: 'old', KEY: 'a', REC_CURR: 7 },
  { NO: '2', CITY: 'Agra', NOTE: 'new', KEY: 'b' },
];

beforeEach(() => {
  // The two defaults differ in decimal places, so ".5" without a currency shows which one applies:
  // "0.500" has the three places of KWD.
  vi.spyOn(needs, 'currencies', 'get').mockReturnValue({
    getCurrDecimalPlaceList: () => ({ INR: '2', KWD: '3' }),
    getDefaultCurrency: () => 'INR',
  } as never);
  vi.spyOn(needs, 'systemPreferences', 'get').mockReturnValue({
    getDefaultBankCCY: () => 'KWD',
  } as never);
});

it('gives a template the values of each record by their part in the row', () => {
  const { dataArray, record } = rowTemplateData(records, rowColumns({ FLD_COLUMN_LIST: columns }));
  // The second record has no REC_CURR and gets its index, 1. The column is picked by the index of
  // the record, hence CITY there.
  expect(dataArray).toMatchObject([
    { primary: '1', secondary: 'Pune', REC_CURR: 7, column: { FLD_COLUMN_ID: 'NO' } },
    { primary: '2', secondary: 'Agra', REC_CURR: 1, column: { FLD_COLUMN_ID: 'CITY' } },
  ]);
  // Both header columns are used up as primary and secondary, so the count is 0 - 1 = -1.
  expect(dataArray[0]).toMatchObject({
    remainingDataArray: [],
    remainColCount: -1,
    visibleCols: [{ FLD_COLUMN_ID: 'NOTE', VALUE: 'old' }],
    hiddenCols: [{ FLD_COLUMN_ID: 'KEY', VALUE: 'a' }],
  });
  expect(record.map(({ key, VALUE, colIndex }) => [key, VALUE, colIndex])).toEqual([
    ['NO|0', '1', 0],
    ['CITY|0', 'Pune', 1],
    ['NO|1', '2', 0],
    ['CITY|1', 'Agra', 1],
  ]);
  const [one] = rowTemplateData(records, rowColumns({ FLD_COLUMN_LIST: [column('NO')] })).dataArray;
  expect(one).not.toHaveProperty('hiddenCols');
  expect(one?.secondary).toBeUndefined();
});

it.each([
  ['amount', '.5', {}, '0.500'],
  ['float', '1,000', { CCY: 'INR' }, 'INR 1,000.00'],
  ['amount', '', { CCY: 'INR' }, '--'],
  ['string', '', {}, ''],
  ['percentage', '5', {}, '5'],
  ['date', '', {}, ''],
] as const)(
  'a value of the type %s, %s with %j, shows as %s',
  (FLD_DATA_TYPE, VALUE, more, shown) => {
    const given = column('VALUE', {
      FLD_DATA_TYPE,
      LINKED_SOURCE_CCY: 'CCY',
      FLD_APPEND_CURRENCY_MODE: 'PREFIX',
    });
    expect(rowValue(given, { VALUE, ...more })).toBe(shown);
  },
);

it.each([
  ['PREFIX', '5.00 INR'],
  ['POSTFIX', 'INR 5.00'],
])('from right to left, a currency as %s reads %s', (FLD_APPEND_CURRENCY_MODE, shown) => {
  vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue('Y');
  const more = { FLD_DATA_TYPE: 'amount', LINKED_SOURCE_CCY: 'CCY', FLD_APPEND_CURRENCY_MODE };
  // The isolate characters keep the text running left to right, so PREFIX has to put the currency
  // last to show it on the right.
  const text = rowValue(column('VALUE', more as Partial<Column>), { VALUE: '5', CCY: 'INR' });
  expect(text).toBe(`\u2066${shown}\u2069`);
});
