/*
 * Builds the workspace in which administrators follow incidents, with its lists, tabs and activity
 * log. Small builders wrap one another: the general list supplies paging, filters and a title, and
 * the incident and watch lists add their columns and view fields. The resulting widgets are
 * constants made once at load, while the workspace is put together for each user and picks from
 * them by group. Records are fetched later, through the record sources handed to each widget.
 */
import { plainColumn } from '../../builders/plainList';
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import {
  column,
  container,
  inlineTemplate,
  type View,
  type Widget,
  widget,
} from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { isInGroup, onlyFor } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import type { Fields } from '../../core/transport/request';
import { wayBack } from '../dashboard/wayBack';
import {
  activityRecords,
  escalatedRecords,
  recommendationRecords,
} from '../incidents/lists/adminLists';
import { officerChoices } from '../incidents/lists/officerFigures';
import { incidentRecords } from '../incidents/lists/partyLists';
import { buyerWatchRecords, sellerWatchRecords } from '../incidents/lists/watchLists';
import { drawnBy, rowList } from './rowTemplates';

/** The texts for codes are in the bundle, under the codes themselves. */
const translated = inlineTemplate('{{getBundleValue "fulfilment" tplData}}');

/**
 * The cell holds a status code, and the template looks up its text when it is drawn. The incident
 * lists and the recommendations share this column.
 */
const statusColumn = column('STATUS', 'string', {
  FLD_COLUMN_DISPLAY_NAME_KEY: 'INCIDENT_STATUS',
  FLD_COL_TEMPLATE: translated,
});

/**
 * MESSAGE is shown under the title REASON, so the title key is not the name of the field. The
 * severity has a template file of its own, whereas the offering type is a code that is translated
 * like the status.
 */
const incidentColumns = [
  column('INCIDENT_ID'),
  column('MESSAGE', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'REASON' }),
  statusColumn,
  column('ADMIN_SEVERITY', 'string', { FLD_COL_TEMPLATE: templateFile('statusColor') }),
  column('OFFERING_TYPE', 'string', { FLD_COL_TEMPLATE: translated }),
  column('RAISED_AGAINST'),
  column('DCEO_NAME'),
  column('INCIDENT_DATE', 'date'),
];

/**
 * A record source may bring its own filters along with its records, and both must reach the widget
 * together.
 */
type Records = Pick<Widget, 'records' | 'ownFilters'>;

/**
 * The title key comes from the id, so a new list also needs a text for it: ESCALATED_APP looks for
 * LBL_ESCALATED_APP. The given view is spread last and therefore replaces any default with the
 * same key.
 */
const list = (id: string, columns: object[], records: Records, view: View = {}) =>
  widget(id, 'CLASSIC_GRID', {
    ...records,
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_RECORDS_PER_PAGE: '10',
      FLD_TOOLS_LIST: 'refresh',
      FLD_FILTER_IND: 'Y',
      FLD_TOTAL_RESULT_IND: 'Y',
      FLD_COLUMN_LIST: columns,
      ...view,
    },
  });

/** The app offers the values of this view's columns in the filters. */
const withChoices = { VIEW_ID: 'ADMIN_INCIDENT_VIEW' };

/**
 * The lists built here share one view id and one set of columns, and differ in widget id and
 * records.
 */
const incidentList = (id: string, records: Records) =>
  list(id, incidentColumns, records, withChoices);

const incidents = incidentList('ADMIN_INCIDENT_APP', incidentRecords);

const escalated = incidentList('ESCALATED_APP', escalatedRecords);

/**
 * This has its own view id, because its columns, and so the choices in its filters, differ from
 * those of the incident lists.
 */
const recommendations = list(
  'INCIDENT_RECOMMENDATION_APP',
  [
    column('INCIDENT_ID'),
    column('MESSAGE', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'REASON' }),
    column('RECOMMENDATION_TYPE', 'string', {
      FLD_COLUMN_DISPLAY_NAME_KEY: 'RECOMMENDATION',
      FLD_COL_TEMPLATE: translated,
    }),
    column('PRODUCT_NO'),
    column('RECOMMENDED_BY'),
    column('RECOMMENDED_ON'),
    statusColumn,
  ],
  recommendationRecords,
  { VIEW_ID: 'INCIDENT_RECOMMENDATION_VIEW' },
);

/** The template draws a button into each cell. */
const buttonColumn = (id: string, template: string) =>
  plainColumn(id, 'WATCH_ENTRY', 'string', { FLD_COL_TEMPLATE: templateFile(template) });

/** The columns for grouping come first. A grouped list has only one page. */
const watchList = (
  id: string,
  [groupId, name]: [columnId: string, name: string],
  records: Records,
  more: object[],
) =>
  list(
    id,
    [
      column(groupId, 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: name }),
      column('incident_id', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'INCIDENT_ID' }),
      column('reason_text', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'REASON' }),
      column('raised_on', 'date', { FLD_COLUMN_DISPLAY_NAME_KEY: 'INCIDENT_DATE' }),
      ...more,
    ],
    records,
    {
      FLD_VIEW_TYPE: 'GROUP',
      FLD_GROUPING_COLUMNS: [groupId],
      FLD_INIT_GROUP_STAGE: 'EFA',
      INITIAL_RECORDS_COUNT: '500',
    },
  );

/**
 * The group column is named once and used twice, as the first column and as the grouping column.
 * SELLER_GROUP is just its title key.
 */
const sellers = watchList('WATCH_LIST_APP', ['seller_name', 'SELLER_GROUP'], sellerWatchRecords, [
  plainColumn('status', 'WATCH_STATUS'),
  buttonColumn('TAKE_ACTION', 'buyer_watchlist_status'),
]);

/**
 * CHANGE_STATUS draws its button with the same template as TAKE_ACTION in the sellers' list, so a
 * change to that template touches both lists.
 */
const buyers = watchList('BUYER_WATCHLIST_APP', ['buyer_name', 'BUYER_GROUP'], buyerWatchRecords, [
  buttonColumn('CHANGE_STATUS', 'buyer_watchlist_status'),
  buttonColumn('REVOKE', 'close_buyer_watchlist_status'),
]);

/** The address of an incident names its tab by the index in this list. */
const tabs = [incidents, escalated, sellers, buyers, recommendations];

/**
 * The order of the tabs is part of the addresses: incidents are 0, escalated ones 1, sellers 2,
 * buyers 3 and recommendations 4. A new tab belongs at the end, or existing addresses open the
 * wrong one.
 */
const tabContainer = container('ADMIN_APP', 'TAB', tabs, { WGT_DISPLAY_NM: 'LBL_SELLER_ADMIN_WS' });

/**
 * The choices of officers are wrapped in onlyFor, which ties them to the role admin.
 */
const filters = templateTile('ADMIN_NEW_INCIDENT_APP', 'admin_newincident', {
  ...withoutHeader,
  records: onlyFor(['admin'], () => officerChoices),
});

/** If no key describes an activity, the whole text shows in its place. */
const withOpening = (step: Record<string, unknown>) => ({
  ...step,
  OPENING:
    step.RESPONSE_TYPE === 'RAISED'
      ? `${step.RESPONSE_DATE}: Incident ${step.INCIDENT_ID} raised by`
      : step.RESPONSE_DATE,
});

/** The template recognises an empty list by a record with the type true. */
function activities(fields: Fields, context: Context): object[] {
  // This needs the unchanged rows first, since the opening is made from their type, date and
  // incident id. With no steps the result still has one record, the marker for an empty list.
  const steps = activityRecords.records(fields, context);
  return steps.length > 0 ? steps.map(withOpening) : [{ RESPONSE_TYPE: true }];
}

/**
 * The ids are split at white space, so the line breaks in the text do no harm, but their order
 * counts. OPENING, at index 3, exists only because the records pass through withOpening.
 */
const activityList = rowList(
  'INCIDENT_ADMIN_WIDGET',
  `INCIDENT_ID VERSION RESPONSE_BY OPENING RESPONSE_MESSAGE RESPONSE_TYPE
  RESPONSED_USER_ROLE DCEO_ID ADDRESSED_TO RAISED_AGAINST_ROLE MESSAGE`,
  { records: activities },
  drawnBy('incident-admin'),
);

/**
 * It has the same records and columns as the first tab, but an id of its own, because it stands
 * directly in the layout and not in the tab container.
 */
const helpDeskList = incidentList('HELPDESK_INCIDENT_APP', incidentRecords);

/**
 * The tabs are listed next to their container, and the help desk's list next to the others. This
 * array is the same for all users; the choice by group happens in the workspace.
 */
export const administrationWidgets: Widget[] = [
  filters,
  tabContainer,
  ...tabs,
  activityList,
  helpDeskList,
];

/**
 * Members of the group HELPDESK ADMIN get a single incident list in place of the filters, tabs and
 * activities. Both variants start with the way back.
 */
export function administrationWorkspace(user: User) {
  // The header is switched off for this place in the layout, through the slot, and not in the
  // container's own definition.
  const all = [filters, slot(tabContainer, { WGT_HEADER_IND: 'N' }), activityList];
  return workspace('SELLER_ADMIN_WS', [
    layout(
      'SELLER_ADMIN_SWS',
      [wayBack, ...(isInGroup(user, 'HELPDESK ADMIN') ? [helpDeskList] : all)],
      { LAYOUT_DISPLAY_NM: 'LBL_SELLER_ADMIN_WS' },
    ),
  ]);
}
