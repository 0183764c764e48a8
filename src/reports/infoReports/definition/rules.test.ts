/*
 * Runs tables of editor values and report definitions through `readFilter`, `faultsOf` and
 * `openingOf`, without a form. The text bundle is replaced by one that returns its keys, so an
 * expected refusal is the key of its message.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { readFilter } from './filterRules';
import { openingOf } from './opening';
import { faultsOf } from './validator';

// Vitest runs the returned function after each test, which puts the real bundle back.
beforeEach(() => {
  const texts = vi.spyOn(VRB, 'getFWBundleValue').mockImplementation((key) => key);
  return () => texts.mockRestore();
});

const badRange = 'MSG_INVALID_DATE_RANGE';

/**
 * The second date is filled whatever the criterion, so a case can show that it is ignored outside
 * a range.
 */
const entered = (DATA_TYPE: string, criterion: string, value?: string, to?: string) => ({
  REPORT_FILTER_COLUMN: 'C',
  REPORT_FILTER_CRITERIA: criterion,
  [DATA_TYPE === 'date' ? 'REPORT_FILTER_VALUE_DT' : 'REPORT_FILTER_VALUE']: value,
  REPORT_FILTER_VALUE_DT2: to,
  DATA_TYPE,
});

// The type `flag` has no criteria of its own and borrows those of `string`, but not its check of
// characters, so `a b-c` passes. Amounts are normalised before they are checked: `1,234.5` becomes
// `1234.5`.
it.each([
  [entered('string', 'contains', '  Ab12 '), 'Ab12'],
  [entered('string', 'equals', 'a'.repeat(200)), 'a'.repeat(200)],
  [entered('float', '<', '-0.5'), '-0.5'],
  [entered('float', '<', '1,234.5'), '1234.5'],
  [entered('flag', 'equals', 'a b-c'), 'a b-c'],
  [entered('date', 'DT_ON', '01/02/2026', '05/02/2026'), '01/02/2026'],
  [entered('date', 'DT_RANGE', '31/12/2025', '01/01/2026'), '31/12/2025,01/01/2026'],
])('takes the filter %#', (values, value) => {
  expect(readFilter(values)).toMatchObject({ column: 'C', value });
});

// A range must end on a later day than it starts. 1 March to 5 February is refused although its
// texts sort the other way, and 30 February counts as no date. A missing end is read as an empty
// text, so it gives the range message too.
it.each([
  [{ REPORT_FILTER_COLUMN: ' ' }, 'MSG_SEL_FILTER_COLUMN'],
  [{ REPORT_FILTER_COLUMN: '-1' }, 'MSG_SEL_FILTER_COLUMN'],
  [entered('float', 'contains', '1'), 'MSG_SEL_FILTER_CRITERIA'],
  [entered('string', 'equals', '  '), 'MSG_EMPTY_VALUE'],
  [entered('date', 'DT_AFTER'), 'MSG_EMPTY_VALUE'],
  ...['a b', 'a-b', 'é'].map((text) => [entered('string', 'equals', text), 'MSG_INVALID_VALUE']),
  ...['12x', '1,2', '1e3'].map((text) => [entered('float', '=', text), 'MSG_INVALID_VALUE']),
  [entered('string', 'equals', 'a'.repeat(201)), 'MSG_FILTER_VALUE_LENGTH_EXCEEDED'],
  [entered('date', 'DT_RANGE', '01/02/2026', '01/02/2026'), badRange],
  [entered('date', 'DT_RANGE', '01/03/2026', '05/02/2026'), badRange],
  [entered('date', 'DT_RANGE', '01/02/2026', '30/02/2026'), badRange],
  [entered('date', 'DT_RANGE', '01/02/2026'), badRange],
] as [Record<string, unknown>, string][])('refuses the filter %#', (values, refusal) => {
  expect(readFilter(values)).toEqual({ refusal });
});

// 41 spaces count as a missing name, not a long one. The 40 letters with a space after them are
// too long, since the length is taken untrimmed.
it.each([
  [{}, undefined],
  [{ REPORT_NAME: ' '.repeat(41) }, 'MSG_MANDATORY_ATTRIBUTES<BR/>LBL_REPORT_NAME<BR/>'],
  [
    { REPORT_NAME: `${'n'.repeat(40)} `, REPORT_FORMAT: ' ' },
    'MSG_REPORT_NAME_LENGTH_INVALID<BR/>LBL_REPORT_NAME<BR/>LBL_REPORT_FORMAT<BR/>',
  ],
  [
    { REPORT_NAME: undefined, REPORT_FORMAT: '', REPORT_SELECTED_COLS: [] },
    'MSG_MANDATORY_ATTRIBUTES<BR/>LBL_REPORT_NAME<BR/>LBL_REPORT_FORMAT<BR/>LBL_SELECTED_COLUMNS<BR/>',
  ],
])('says what a definition lacks: %j', (changes, message) => {
  const whole = { REPORT_NAME: 'n'.repeat(40), REPORT_FORMAT: 'PDF', REPORT_SELECTED_COLS: ['A'] };
  expect(faultsOf({ ...whole, ...changes })).toBe(message);
});

it('opens a system report as a new definition, without what stood in the editor', () => {
  const DEFINITION = { REPORT_ID: 'S1', REPORT_FILTER_VALUE: 'x', REPORT_SELECTED_COLS: ['A'] };
  const { values } = openingOf({ REPORT_ID: 'S1', PARENT_REPORT_ID: '-1', DEFINITION });
  expect(values).toEqual({
    REPORT_ID: '',
    SYSTEM_REPORT_ID: 'S1',
    IS_SCHEDULED: 'N',
    REPORT_SELECTED_COLS: ['A'],
  });
  // The form must get its own list, or changes in it would reach the stored definition.
  expect(values.REPORT_SELECTED_COLS).not.toBe(DEFINITION.REPORT_SELECTED_COLS);
});
