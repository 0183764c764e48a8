/*
 * Checks how the flags of a view's metadata become the settings of a list. Each case compares only
 * the settings it names.
 */
import { expect, it } from 'vitest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ListSettings } from './listSettings';
import { listSettings } from './listSettings';

const template = { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '&lt;p&gt;' };

// A missing total flag means no count for a classic grid but a count for a paging list. A row
// template arrives with its markup escaped, and is dropped for groups and for the id NONE.
it.each<[ViewMetadata, Partial<ListSettings>]>([
  [{ FLD_VIEW_TYPE: 'CLASSIC_GRID' }, { showsTotal: false, hasFilters: false, selectionType: '' }],
  [{ FLD_VIEW_TYPE: 'GROUP', FLD_TOTAL_RESULT_IND: 'Y' }, { showsTotal: true }],
  [{ FLD_VIEW_TYPE: 'PAGING' }, { showsTotal: true }],
  [{ FLD_VIEW_TYPE: 'LIST', FLD_TOTAL_RESULT_IND: 'N' }, { showsTotal: false }],
  [{ FLD_VIEW_TYPE: 'PAGING', ...template }, { rowTemplate: '<p>' }],
  [{ ...template, TEMPLATE_ID: 'NONE' }, { rowTemplate: '' }],
  [{ FLD_VIEW_TYPE: 'GROUP', ...template }, { rowTemplate: '' }],
  [{ FLD_GROUPING_COLUMNS: '' }, { groupingColumns: [], openGroups: 'none' }],
  [{ FLD_INIT_GROUP_STAGE: 'EFA' }, { openGroups: 'first' }],
  [{ FLD_INIT_GROUP_STAGE: 'EXPAND_ALL' }, { openGroups: 'all' }],
])('reads %j as %j', (view, settings) => {
  expect(listSettings(view)).toMatchObject(settings);
});
