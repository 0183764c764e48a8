/*
 * Builds the gallery's lists of parcels from a table of differences. Each entry holds only what
 * sets its list apart, and the last step adds an id, a title and the usual tools before handing it
 * to the parcel builder. An entry's own view settings are spread last, so they win over these
 * defaults.
 */
import { inlineTemplate, type WidgetParts } from '../../builders/widgets';
import { parcelColumns, parcelList } from './parcels';

/**
 * Merged into the CITY column for ADVGROUP only. GROUP names its grouping column in the view
 * instead.
 */
const cityColumn = { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' };

/** These columns are folded on a phone, and show when the user opens a row. */
const givingWay = parcelColumns.map((column) =>
  ['AMT', 'DUE'].includes(column.FLD_COLUMN_ID) ? { ...column, FLD_PRIORITY: '2' } : column,
);

/** Some bindings draw each row separately, and others all rows of a table at once. */
const parcelRow = inlineTemplate(
  `{{#if dataArray}}{{#each dataArray}}<tr data-item-id="vq-tpl-record" data-row-index="{{REC_CURR}}">
<td><strong>{{primary}}</strong> {{secondary}}<br>{{remainingDataArray.[0]}}</td></tr>{{/each}}
{{else}}<strong>{{record.0.VALUE}}</strong> {{record.1.VALUE}}<br>{{record.2.VALUE}}{{/if}}`,
);

const tools = 'REFRESH,gear,collapse,maximize';
/**
 * An entry's tools replace the usual ones and aren't added to them, so this repeats the whole
 * list.
 */
const toolsWithPrint = `${tools},PRINT`;

/**
 * Each key serves as the view type and as the stem of the ids and the title: PAGING gives
 * PAGING_LIST_APP, PAGING_LIST and LBL_PAGING_LIST. Renaming a key therefore needs a new text as
 * well. An entry without records shows the shared parcels.
 */
const views: Record<string, WidgetParts> = {
  PAGING: {
    view: {
      FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
      FLD_COLUMN_LIST: givingWay,
      FLD_TOOLS_LIST: toolsWithPrint,
    },
  },
  LIST: { view: { FLD_COLUMN_LIST: givingWay, FLD_FILTER_FORM_IND: 'Y' } },
  ADVGROUP: {
    view: {
      FLD_COLUMN_LIST: givingWay.map((column) =>
        column.FLD_COLUMN_ID === 'CITY' ? { ...column, ...cityColumn } : column,
      ),
    },
  },
  CLASSIC_GRID: {
    view: { FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_TOOLS_LIST: toolsWithPrint },
  },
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

/** The gallery has one list for each way to show records. */
export const listExamples = Object.entries(views).map(([name, { view, ...parts }]) =>
  parcelList(`${name}_LIST_APP`, name, {
    ...parts,
    view: {
      VIEW_ID: `${name}_LIST`,
      VIEW_DISPLAY_NM: `LBL_${name}_LIST`,
      FLD_TOOLS_LIST: tools,
      ...view,
    },
  }),
);
