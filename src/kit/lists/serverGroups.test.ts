/*
 * Checks how paths address groups in one shared tree of 80 groups, and how the columns, titles and
 * summaries of groups are derived.
 */
import { expect, it } from 'vitest';
import {
  groupAt,
  groupFilters,
  groupingColumns,
  groupSummary,
  groupValue,
  pathOf,
} from './serverGroups';

const groups = Array.from({ length: 80 }, (_, index) => ({
  GRP_HEADER: `CITY::::C${index}`,
  CHILD: [{ GRP_HEADER: 'STATE::::open' }, { GRP_HEADER: 'STATE::::paid' }],
}));

// Position 9 is the last one written as a digit. 10 becomes "A" and 45 becomes "d" (character code
// 55 + 45 = 100), so each level stays one character long.
it.each([0, 9, 10, 45, 79])('the path finds group %i and those inside', (index) => {
  const path = pathOf('', index);
  expect(path).toHaveLength(1);
  expect(groupAt(groups, path)).toBe(groups[index]);
  expect(groupFilters(groups, pathOf(path, 1))).toBe(`{"CITY":"C${index}","STATE":"paid"}`);
});

it('keeps the paths that stored screens know', () => {
  expect(pathOf(pathOf('0', 2), 1)).toBe('021');
});

it('the columns group by their positions', () => {
  const columns = [
    { id: 'A', FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '10' },
    { id: 'B', FLD_GROUPED_IND: 'N', FLD_POS_IN_GROUP: '1' },
    { id: 'C', FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '2' },
  ];
  // Positions compare as numbers, since as texts "10" would come before "2".
  expect(groupingColumns(columns).map(({ id }) => id)).toEqual(['C', 'A']);
});

it.each([
  ['Fri Jun 05 00:00:00 IST 2026', 'date', '05/06/2026'],
  ['Fri Jun 05 00:00:00 IST 2026', 'string', 'Fri Jun 05 00:00:00 IST 2026'],
  ['not yet', 'date', 'not yet'],
])('a group "%s" of a column with a %s is called "%s"', (value, type, title) => {
  // Only the parts Jun, 05 and 2026 are read, and a text that gives no date stays as it is.
  expect(groupValue(value, type)).toBe(title);
});

it('tells only the summaries that a column asks for', () => {
  const group = { AMT: 0, NO: 7 };
  // Zero counts as a value, while an absent one gives no summary.
  expect(groupSummary(group, { COL_ID: 'AMT', FLD_SUMMARY_TYPE: 'SUM' })).toBe('(0)');
  expect(groupSummary(group, { COL_ID: 'NO' })).toBeUndefined();
  expect(groupSummary({}, { COL_ID: 'AMT', FLD_SUMMARY_TYPE: 'SUM' })).toBeUndefined();
});
