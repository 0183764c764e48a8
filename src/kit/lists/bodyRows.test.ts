/*
 * Checks that the age shown for a record allows for the offset of the server's clock.
 */
import { expect, it } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { bodyRows } from './bodyRows';
import type { PagingColumn } from './pagingColumns';

it("the age of a record counts on the server's clock, wherever the phone is", () => {
  preferences.setServerTimeZoneOffset('GMT-0930');
  // At GMT-0930 the server's clock is 9.5 hours behind UTC, so a record sent 2 hours ago bears a
  // time 11.5 hours before the present UTC time.
  const onServersClock = new Date(Date.now() - (2 + 9.5) * 3_600_000);
  const [day = '', time = ''] = onServersClock.toISOString().split(/[T.]/);
  const sent = `${day.split('-').reverse().join('/')} ${time}`;
  const columns = [{ COL_ID: 'SENT', DATA_TYPE: 'date' } as PagingColumn];
  const source = { columns, rowExpand: '', contextType: '', isRaw: true };
  const [row] = bodyRows([{ SENT: sent, REC_CURR: 0 }], source);
  expect(row?.rowData).toMatchObject([{ fullDate: sent, fromNow: '2 hours ago' }]);
});
