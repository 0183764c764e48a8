/*
 * Checks the conversion of dates in both directions: in records on their way to the user, and in
 * the days of the date filter on their way in.
 */
import { expect, test } from 'vitest';
import { plainColumn, plainList } from '../../builders/plainList';
import { dateFormats } from '../../core/startUp/formats';
import { testUser } from '../../testUser';
import { withPlainDays, withUserDates } from './userDates';

test('a date follows the user where the app shows it as it comes', () => {
  const columns = [
    plainColumn('RAISED_ON'),
    plainColumn('NOTE'),
    plainColumn('DUE', 'DUE', 'date'),
  ];
  // Only `RAISED_ON` changes, and it keeps its time. The date in `NOTE` is part of a longer text,
  // `DUE` is a date column, and `DAYS` has no column.
  const records = [
    {
      RAISED_ON: '10/03/2026 12:00:00',
      NOTE: '10/03/2026-A',
      DUE: '10/03/2026',
      DAYS: '10/03/2026',
    },
  ];
  const shown = withUserDates(records, plainList('LIST', columns, records), {
    ...dateFormats['yyyy-MM-dd'],
  });
  expect(shown).toEqual([{ ...records[0], RAISED_ON: '2026-03-10 12:00:00' }]);
});

// The format is told from the text alone, so `03-10-2026` reads as month first. The "-1" for all
// days passes unchanged.
test.each([
  // Windows may have started with different formats.
  ['desktop', '2026-03-10', '10/03/2026'],
  ['desktop', '03-10-2026', '10/03/2026'],
  ['desktop', '10/03/2026', '10/03/2026'],
  ['desktop', '-1', '-1'],
  ['phone', '10/03/2026', '10/03/2026'],
] as const)('on the %s, the date filter asks for %s', (binding, sent, read) => {
  const context = { user: testUser('a', { binding }) };
  const fields = { FILTER_DATE_VALUE_DATE: sent, FILTER_DATE_VALUE_DATE2: sent };
  expect(withPlainDays(fields, context)).toMatchObject({
    FILTER_DATE_VALUE_DATE: read,
    FILTER_DATE_VALUE_DATE2: read,
  });
});
