/*
 * Feeds column metadata through `desktopListSettings` and checks the settings that come out,
 * without a grid or a server. `column` makes the metadata of one column, and `read` wraps a list
 * of them in a view. Most tests use `toMatchObject`, so settings they don't name may change
 * without failing them. The bundle has texts for CITY and TOWN alone, so other headers fall back
 * to the id.
 */
import { beforeAll, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ListColumnSettings } from './columnSettings';
import { desktopListSettings } from './desktopListSettings';

const column = (FLD_COLUMN_ID: string, more: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  ...more,
});

/**
 * `view` is spread last, so a test can also replace the bundle key or the columns.
 */
const read = (columns: Column[], view: ViewMetadata = {}) =>
  desktopListSettings({ VIEW_MD: { FLD_BUNDLE_KEY: 'list', FLD_COLUMN_LIST: columns, ...view } });

beforeAll(() => {
  VRB.addBundle('list', { LBL_CITY: 'City', LBL_TOWN: 'Town' });
});

// The given fields are spread over a column CITY, which is how one row can replace the id itself.
// A template outranks the data type, and "numstr", which has no column type of its own, gets the
// plain one. FLD_VISIBLE_IND hides a column that the user may show again, whereas FLD_HIDDEN_IND
// also takes that choice away.
test.each<[Partial<Column>, Partial<ListColumnSettings>]>([
  [{}, { xtype: 'varnelcolumn', hidden: false, hideable: true, sortable: false, moveable: true }],
  [{ FLD_DATA_TYPE: 'eqccy' }, { xtype: 'varnelamount' }],
  [{ FLD_DATA_TYPE: 'time' }, { xtype: 'varneldatetime' }],
  [
    { FLD_DATA_TYPE: 'numstr', FLD_SORTABLE_IND: 'Y' },
    { xtype: 'varnelcolumn', sortable: true },
  ],
  [{ FLD_DATA_TYPE: 'date', FLD_COL_TEMPLATE: '{{A}}' }, { xtype: 'varneltemplatecolumn' }],
  [{ FLD_COLUMN_ID: 'GRP_HEADER' }, { xtype: 'varnelgroupcolumn' }],
  [{ FLD_VISIBLE_IND: 'N' }, { hidden: true, hideable: true }],
  [{ FLD_HIDDEN_IND: 'Y' }, { hidden: true, hideable: false }],
  [{ FLD_MANDATORY_IND: 'Y' }, { hidden: false, hideable: false }],
  [{ FLD_POSITION_FIXED: 'Y' }, { moveable: false }],
  [{ FLD_POSITION_FIXED_IND: 'Y' }, { moveable: false }],
  [{}, { header: 'City' }],
  [{ FLD_COLUMN_DISPLAY_NAME_KEY: 'TOWN' }, { header: 'Town' }],
  [{ FLD_COLUMN_DISPLAY_NAME_KEY: 'NONE' }, { header: 'CITY' }],
])('the column %j has the settings %j', (given, expected) => {
  expect(read([column('CITY', given)]).columns[0]).toMatchObject(expected);
});

test('the last column on show fills the list, and the menu of the records has a column of its own', () => {
  const columns = [
    column('CONTEXT'),
    column('AMT', { FLD_PRIORITY: '2' }),
    column('NO'),
    column('DUE', { FLD_VISIBLE_IND: 'N', FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' }),
  ];
  // CONTEXT is taken out of the columns, and the difference of 4 to 3 turns the menu on. DUE is
  // hidden, so NO is the last one on show, yet DUE still sets the sort order. Without a priority a
  // column gets 1.
  expect(read(columns)).toMatchObject({
    columns: [{ id: 'AMT', priority: 2 }, { id: 'NO', priority: 1 }, { id: 'DUE' }],
    fillColumn: 'NO',
    hasContextMenu: true,
    sortConfig: { field: 'DUE', direction: 'ASC' },
  });
  const plain = read(columns.slice(1, 3));
  expect([plain.hasContextMenu, plain.sortConfig]).toEqual([false, undefined]);
});

test('columns below one header stand side by side, and the header has no records', () => {
  const columns = [
    column('TAX', { PARENT_ID: 'SUMS' }),
    column('NO', { PARENT_ID: 'NONE' }),
    column('SUMS'),
    column('CITY'),
    column('NET', { PARENT_ID: 'SUMS' }),
  ];
  const settings = read(columns, { FLD_GROUP_HEADER_REQD: 'Y' });
  // NO names a parent that isn't a column, so it stays in the upper row with SUMS and CITY. SUMS
  // then gives way to its children, which moves NET from the end to the place before CITY.
  expect(settings.columns.map(({ id }) => id)).toEqual(['NO', 'TAX', 'NET', 'CITY']);
  expect(settings.grpColumns).toMatchObject([
    { id: 'NO' },
    { id: 'SUMS', header: 'SUMS', childs: [{ id: 'TAX' }, { id: 'NET' }] },
    { id: 'CITY' },
  ]);
  expect(read(columns).grpColumns).toBeUndefined();
});

test('a list in groups of the server names their columns by their positions', () => {
  const columns = [
    column('STATE', { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '2', FLD_GROUPABLE_IND: 'Y' }),
    column('CITY', { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' }),
    column('BUYER', { FLD_GROUPABLE_IND: 'Y', FLD_REL_POS_IN_GROUP: 'BEFORE_CITY' }),
  ];
  const settings = read(columns, { FLD_VIEW_TYPE: 'ADVGROUP', FLD_GROUPED_IND: 'N' });
  // Positions 1 and 2 put CITY before STATE in the grouping, while the groupable columns keep the
  // order of the metadata. CITY is among them just because it is grouped now.
  expect(settings).toMatchObject({
    groupingColumns: ['CITY', 'STATE'],
    groupableColumns: [{ COLUMN_ID: 'STATE' }, { COLUMN_ID: 'CITY' }, { COLUMN_ID: 'BUYER' }],
    relPosOfCol: { BUYER: 'BEFORE_CITY' },
    isGroupModifiable: 'N',
  });
});

test('a property list has a column for the names of the fields, and one for their values', () => {
  const { columns } = read([column('CITY'), column('VALUE')], { FLD_VIEW_TYPE: 'PROPERTY' });
  // VALUE exists already, so it keeps its place and isn't added again. The missing PARTICULARS
  // goes to the end.
  expect(columns.map(({ id, xtype }) => [id, xtype])).toEqual([
    ['CITY', 'varnelcolumn'],
    ['VALUE', 'varnelpropertyvalue'],
    ['PARTICULARS', 'varnelcolumn'],
  ]);
});
