/*
 * Checks that a list's saved filters and page move from `vq.zav` into one request and no further.
 * Three filters of different kinds are stored under the names in `holders`, then two requests are
 * filled in a row through `restored`.
 */
import { expect, it } from 'vitest';
import { vq } from '#core/root';
import { ns } from '#core/values/namespace';
import { restoreListState } from './savedListState';

const holders = { filters: 'savedFilters', page: 'savedPage' };

function restored() {
  const params = {};
  restoreListState(params, holders);
  return params;
}

it('brings date filters and the names of values back whole, and only into the first request', () => {
  ns('vq.zav');
  vq.zav.savedPage = 3;
  vq.zav.savedFilters = [
    {
      _field: 'DUE',
      _constraint: 'range',
      _value_txt: '',
      _value_date: '01/06/2026',
      _value_date2: '30/06/2026',
    },
    { _field: 'RAISED', _constraint: 'LAST_N_DAY', _value_txt: '', _value_period: '7' },
    { _field: 'STATUS', _constraint: 'contains', _value_txt: 'SCNSENT', _badge_label: 'SCN Sent' },
  ];
  expect(restored()).toMatchObject({
    currentPage: 3,
    showFilterBadge: true,
    COLUMN_COUNT: 3,
    FILTER1_FIELD: 'DUE',
    FILTER1_VALUE_DATE: '01/06/2026',
    FILTER1_VALUE_DATE2: '30/06/2026',
    FILTER2_CONSTRAINT: 'LAST_N_DAY',
    FILTER2_VALUE_PERIOD: '7',
    FILTER3_VALUE_TXT: 'SCNSENT',
    FILTER3_LABEL: 'SCN Sent',
  });
  // The first call has set both members of `vq.zav` to undefined, so this request finds nothing
  // saved. `toEqual` would also reject a page or a filter field left over from before.
  expect(restored()).toEqual({ applyFilters: false, showFilterBadge: false });
});
