/*
 * Puts together the administrator's approval screen: a container with three tabs, of which the
 * middle one stacks two charts above a list. The lists share their columns and record source and
 * differ only in id and label, so the filter in the request makes them show different incidents.
 * The charts count all incidents about offers, whatever the request's criteria.
 */
import { column, container, widget, xColumn, yColumn } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import { wayBack } from '../dashboard/wayBack';
import { countsByReason, countsByStatus, incidentRows } from './records';

/**
 * The ids must match the fields of `incidentRows`; a heading's key is the id with a prefix, such
 * as `APPROVAL_TITLE`.
 */
const columns = Object.entries({
  INCIDENT_ID: 'string',
  TITLE: 'string',
  STATUS_NAME: 'string',
  SELLER_NAME: 'string',
  RAISED_ON: 'date',
}).map(([id, type]) => column(id, type, { FLD_COLUMN_DISPLAY_NAME_KEY: `APPROVAL_${id}` }));

/** Builds a list. The app's request selects its incidents. */
const list = (id: string) =>
  widget(id, 'CLASSIC_GRID', {
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_RECORDS_PER_PAGE: '10',
      FLD_FILTER_IND: 'Y',
      FLD_TOTAL_RESULT_IND: 'Y',
      FLD_COLUMN_LIST: columns,
    },
    records: incidentRows,
    additionalData: { UNIQUE_COLUMN: 'INCIDENT_ID' },
  });

/**
 * `category` must name a field that `records` returns beside `COUNT`, as `STATUS_NAME` does for
 * the counts by status.
 */
const overview = (id: string, type: string, category: object, records: typeof countsByStatus) =>
  widget(id, 'CHART', {
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_CHART_TYPE: type,
      FLD_COLUMN_LIST: [category, yColumn('COUNT', 'Incidents')],
      FLD_TOOLS_LIST: '',
    },
    records,
    additionalData: { chartProperties: { decimals: '0' } },
  });

const overviewParts = [
  overview(
    'PRODUCT_ADMIN_STATUS_CHART_APP',
    'COLUMN2D',
    xColumn('STATUS_NAME', 'Status'),
    countsByStatus,
  ),
  overview('PRODUCT_ADMIN_REASONS_COUNT_APP', 'BAR2D', xColumn('REASON', 'Reason'), countsByReason),
  list('PRODUCT_ADMIN_DETAIL_APP'),
];

const tabs = [
  list('PRODUCT_APPROVAL_APP'),
  container('PRODUCT_ADMIN_DASHBOARD_APP', 'STACK', overviewParts, {
    WGT_DISPLAY_NM: 'LBL_PRODUCT_ADMIN_DASHBOARD_APP',
  }),
  list('PRODUCT_APPROVAL_SERVICE_APP'),
];

const tabContainer = container('PRE_CONTRACT_APP', 'TAB', tabs, {
  WGT_DISPLAY_NM: 'LBL_PRODUCT_APPROVAL_WS',
});

/**
 * Widgets inside a container are listed as well, at both levels, so a part added to the tabs or
 * the stack is served without a change here.
 */
export const approvalWidgets = [tabContainer, ...tabs, ...overviewParts];

export const approvalWorkspace = workspace('PRODUCT_APPROVAL_WS', [
  layout('PRODUCT_APPROVAL', [wayBack, slot(tabContainer, { WGT_HEADER_IND: 'N' })], {
    LAYOUT_DISPLAY_NM: 'LBL_PRODUCT_APPROVAL_WS',
  }),
]);
