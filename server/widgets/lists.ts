/*
 * Builds list widgets over one shared set of 120 records and four columns. `listWidget` supplies
 * defaults that a caller's `view`, `records` and `menu` override, and `listExamples` calls it once
 * for each entry of `views`. Widgets share the record and column objects by reference, so variants
 * are made as copies; a change in place would show in other lists too.
 */
import type { Widget } from './table';

const numbers = Array.from({ length: 120 }, (_, place) => place + 1);

/**
 * Number 7 gives `N-007`, Pune and `70`. Three-digit padding makes text order agree with number
 * order. Odd and even numbers alternate between the cities, so grouping by `CITY` gives two groups
 * of 60. Amounts and dates are text as well, and the column states their type.
 */
export const listRecords = numbers.map((number) => ({
  NO: `N-${String(number).padStart(3, '0')}`,
  CITY: number % 2 === 1 ? 'Pune' : 'Agra',
  AMT: String(number * 10),
  DUE: '05/06/2026',
}));

/**
 * The id doubles as the display key. `more` is spread last, so it can override each default.
 */
export const listColumn = (id: string, type = 'string', more = {}) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_DATA_TYPE: type,
  FLD_VISIBLE_IND: 'Y',
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  FLD_PRIORITY: '1',
  ...more,
});

export const listColumns = [
  listColumn('NO'),
  listColumn('CITY'),
  listColumn('AMT', 'float'),
  listColumn('DUE', 'date'),
];

interface ListParts {
  /**
   * `VIEW_DISPLAY_NM` is named apart from the open fields because `listWidget` takes it out and
   * writes it both to `VIEW_MD` and to `VIEWS_LIST`. It falls back to the view id.
   */
  view?: { VIEW_DISPLAY_NM?: string; [field: string]: unknown };
  /**
   * Without records the widget shows `listRecords`. An empty array is kept, since `??` replaces
   * only null and undefined.
   */
  records?: object[];
  /** The context menu of its records. */
  menu?: object[];
}

/** A list as tests and examples show it. */
export const listWidget = (
  id: string,
  viewId: string,
  { view: { VIEW_DISPLAY_NM = viewId, ...view } = {}, records, menu }: ListParts = {},
): Widget => ({
  id,
  metadata: {
    VIEW_MD: {
      VIEW_ID: viewId,
      SYSTEM_VIEW_ID: viewId,
      VIEW_DISPLAY_NM,
      PRODUCT_CODE: 'P',
      SUB_PRODUCT_CODE: 'S',
      FUNCTION_CODE: 'F',
      INITIAL_RECORDS_COUNT: '10',
      FLD_RECORDS_PER_PAGE: '45',
      FLD_FILTER_IND: 'Y',
      FLD_TOTAL_RESULT_IND: 'Y',
      TEMPLATE_ID: 'NONE',
      FLD_COLUMN_LIST: listColumns,
      ...view,
    },
    VIEWS_LIST: [{ VIEW_ID: viewId, VIEW_DISPLAY_NM, DEFAULT_VIEW_IND: 'Y' }],
    CONTEXT_MENU_LIST: menu ?? [],
  },
  records: records ?? listRecords,
  additionalData: { UNIQUE_COLUMN: 'NO' },
});

/**
 * ADVGROUP groups by marking the column itself, whereas GROUP names the column in
 * `FLD_GROUPING_COLUMNS`.
 */
const cityColumn = { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' };

/** Some columns give way on a phone, and show when the user opens a row. */
const givingWay = listColumns.map((column) =>
  ['AMT', 'DUE'].includes(column.FLD_COLUMN_ID) ? { ...column, FLD_PRIORITY: '2' } : column,
);

/**
 * Already escaped: `&lt;&bsol;strong&gt;` stands for `</strong>`. Cells are read by place, so with
 * the default columns the row shows `NO`, `CITY` and `AMT`; another column order changes what
 * appears.
 */
const parcelRow =
  '&lt;strong&gt;{{record.0.VALUE}}&lt;&bsol;strong&gt; {{record.1.VALUE}}&lt;br&gt;{{record.2.VALUE}}';

/**
 * A key such as `PAGING` becomes the view type, the view id `PAGING_LIST` and the widget id
 * `PAGING_LIST_APP`. An entry's own `view` is applied later and wins, which is how ROWS is drawn
 * as a CLASSIC_GRID. GROUP raises the initial count from 10 to 120, the size of the whole record
 * set.
 */
const views: Record<string, ListParts> = {
  PAGING: { view: { FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_COLUMN_LIST: givingWay } },
  LIST: { view: { FLD_COLUMN_LIST: givingWay } },
  ADVGROUP: {
    view: {
      FLD_COLUMN_LIST: givingWay.map((column) =>
        column.FLD_COLUMN_ID === 'CITY' ? { ...column, ...cityColumn } : column,
      ),
    },
  },
  CLASSIC_GRID: { view: { FLD_SELECTION_TYPE: 'ROW_MULTIPLE' } },
  GROUP: {
    view: {
      FLD_GROUPING_COLUMNS: ['CITY'],
      FLD_INIT_GROUP_STAGE: 'EFA',
      INITIAL_RECORDS_COUNT: '120',
    },
  },
  PROPERTY: {
    records: [
      { PARTICULARS: 'NO', VALUE: 'N-001' },
      { PARTICULARS: 'CITY', VALUE: 'Pune' },
      { PARTICULARS: 'AMT', VALUE: '10' },
      { PARTICULARS: 'DUE', VALUE: '05/06/2026' },
    ],
  },
  ROWS: {
    view: { FLD_VIEW_TYPE: 'CLASSIC_GRID', TEMPLATE_ID: 'PARCEL_ROW', TEMPLATE_CONFIG: parcelRow },
  },
};

/** One list for each way to show records. */
export const listExamples = Object.entries(views).map(([name, { view, ...parts }]) =>
  listWidget(`${name}_LIST_APP`, `${name}_LIST`, {
    ...parts,
    view: {
      FLD_VIEW_TYPE: name,
      VIEW_DISPLAY_NM: `LBL_${name}_LIST`,
      FLD_BUNDLE_KEY: 'fulfilment',
      FLD_TOOLS_LIST: 'REFRESH,gear,collapse,maximize',
      ...view,
    },
  }),
);
