import { expect, test } from 'vitest';
import { plainColumn, plainList } from '../../builders/plainList';
import { dateFormats } from '../../core/startUp/formats';
import { withUserDates } from './userDates';

test('a date follows the user where the app shows it as it comes', () => {
  const columns = [
    plainColumn('RAISED_ON'),
    plainColumn('NOTE'),
    plainColumn('DUE', 'DUE', 'date'),
  ];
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
