/*
 * Checks both steps that prepare a queue record for display: rewriteRecord turns the column names
 * and status code into maps, then translateRow replaces model names and summary keys with texts
 * from a bundle.
 */
import { expect, it, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { rewriteRecord, translateRow } from './queueRecords';

// Only the first row of each list counts, so B in the second row of L is left out. When two lists
// have the same field, the later one wins: B is 2 in L and 0 in M, giving 0. Unreadable data gives
// an empty summary.
it.each([
  ['{&quot;L&quot;:[{&quot;A&quot;:1},{&quot;B&quot;:2}]}', { A: 1 }],
  ['{"L":[{"A":1,"B":2}],"M":[{"B":0}]}', { A: 1, B: 0 }],
  ['{"A":"text","L":[],"M":{"A":[1]},"N":[null],"O":[{"B":2}]}', { B: 2 }],
  ['{', {}],
  ['null', {}],
  [undefined, {}],
])('the data %s gives the summary %j', (MODEL_DATA, summary) => {
  const record = { MODEL_DATA, SUMMARY_COLUMNS: 'A,B', STATUS: 'RA' };
  rewriteRecord(record);
  expect(record.SUMMARY_COLUMNS).toEqual(summary);
  expect(record.STATUS).toEqual({ RA: 'Ready for Auth' });
});

VRB.addBundle('requests', { MODEL: 'Price change', A: 'Product' });
const app = { WIDGET_BUNDLE_KEY: 'requests' };

it.each([
  [
    { A: 'A', B: 2 },
    { Product: 'A', B: 2 },
  ],
  ['--', '--'],
])('the summary %j is drawn as %j', (summary, drawn) => {
  // The model name is at index 1 and the summary at index 7, the positions that translateRow
  // reads.
  const record = [0, 'MODEL', 2, 3, 4, 5, 6, summary].map((VALUE) => ({ VALUE }));
  const draw = vi.fn();
  translateRow.call(app, { record }, draw);
  expect(draw).toHaveBeenCalledExactlyOnceWith(record);
  expect([record[1]?.VALUE, record[7]?.VALUE]).toEqual(['Price change', drawn]);
});

it('all rows that are drawn at once have their labels, and the records keep their names', () => {
  const record = { SUMMARY_COLUMNS: { A: 1 } };
  const data = { record: [], dataArray: [{ record }] };
  translateRow.call(app, data, true);
  expect(data.dataArray).toEqual([{ record: { SUMMARY_COLUMNS: { Product: 1 } } }]);
  expect(record.SUMMARY_COLUMNS).toEqual({ A: 1 });
});

it('a call that is not for a row gets its configuration back', () => {
  const answer = {};
  expect(translateRow.call(app, answer, { VIEW_ID: 'V' })).toBe(answer);
});
