/*
 * Builds the workspace in which a party follows its incidents: a list, and beside it the details,
 * thread and documents of the selected one. The widgets are constants, and the function at the end
 * arranges them by device and role. On a wide screen the three detail widgets stand in the right
 * column; on a phone the same three sit in tabs below the list. A compact list of incidents for
 * sellers is built here too, but it is not part of the workspace.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import {
  forDevice,
  templateFile,
  templateTile,
  withoutHeader,
} from '../../builders/screenTemplates';
import { container, formWidget, inlineTemplate, type Widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import { hasRole } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { wayBack } from '../dashboard/wayBack';
import { documentRecords, incidentRecords, threadRecords } from '../incidents/lists/partyLists';
import { drawnBy, rowList } from './rowTemplates';
import { actionForm, attachForm, searchForm } from './workspaceForms';

/**
 * Any form will do, as just its id goes into the bar. The form itself must be registered
 * separately.
 */
const topBar = ({ id }: { id: string }) => ({
  FLD_TBAR_BUTTONS: { TBAR_CONFIG: [{ FORM_ID: id }] },
});

/**
 * The template incident_details finds its cells by position, counted from INCIDENT_ID at 0, so a
 * new id belongs at the end. noData holds a position as well and can't be dropped.
 */
const incidentColumns = `
  INCIDENT_ID noData INCIDENT_FOR OFFERING_TYPE VERSION
  MESSAGE STATUS_NAME INCIDENT_STATUS ORDER_NO SHIPMENT_NO
  BID_NO PRODUCT_ID PRODUCT_CATEGORY_ID PRODUCT_CATEGORY_NAME RAISED_AGAINST_ROLE
  RAISED_BY RAISED_AGAINST SELLER_NAME BUYER_DEPARTMENT MAKER_ROLE
  CREATED_BY DCEO_ID DCEO_NAME ADMIN_SEVERITY SEVERITY_CLASS
  REASON INCIDENT_DATE`;

/**
 * The same rule of position holds for the template responses. Here noData is at index 5, not at 1
 * as in the incident list.
 */
const threadColumns = `
  INCIDENT_ID RESPONSE_MESSAGE MESSAGE RESPONSE_BY RESPONSE_DATE noData
  RESPONSED_USER_ROLE RESPONSE_TYPE RAISED_AGAINST_ROLE ADDRESSED_TO INCIDENT_DATA ACTION_DETAILS`;

/**
 * The last column is drawn by a template as a download button, while the others are plain cells.
 */
const documentColumns = [
  plainColumn('DOCUMENT_NAME'),
  plainColumn('ADDED_BY'),
  plainColumn('ADDED_ON'),
  plainColumn('DOCUMENT_REF_NAME', 'DOCUMENT_FILE', 'string', {
    FLD_COL_TEMPLATE: templateFile('download_button'),
  }),
];

/**
 * The tile shows nothing from the server, so its records are one constant, empty record.
 */
const backLink = templateTile('INCIDENT_BREADCRUMBS_APP', 'incident_breadcrumbs', {
  ...withoutHeader,
  records: [{}],
});

const legend = templateTile('INCIDENT_LEGEND_APP', 'incident_legend_status', {
  ...withoutHeader,
  records: [{}],
});

/** Without a header, a list shows the form in its top bar from the start. */
const list = {
  ...rowList('INCIDENT_MASTER_APP', incidentColumns, incidentRecords, {
    ...drawnBy('incident_details'),
    ...topBar(searchForm),
  }),
  ...withoutHeader,
};

/**
 * The form for actions is wrapped in a widget, so that it can stand in a column or a tab like the
 * lists beside it.
 */
const details = {
  ...formWidget('INCIDENT_APP', actionForm, { VIEW_DISPLAY_NM: 'LBL_INCIDENT_APP' }),
  ...withoutHeader,
};

const thread = rowList('RESPONSES_APP', threadColumns, threadRecords, drawnBy('responses'));

/**
 * As with the incident list, leaving out the header makes the form for attachments in the top bar
 * show from the start.
 */
const documents = {
  ...plainList('ADD_ATTACH_APP', documentColumns, documentRecords.records, topBar(attachForm)),
  ...withoutHeader,
};

/** These show the incident that is selected in the list. */
const aboutOne = [details, thread, documents];

/** On a phone they replace the list. */
const tabs = container('INCIDENT_MULTI_APP_MOB', 'TAB', aboutOne, {
  WGT_DISPLAY_NM: 'LBL_INCIDENT_MULTI_APP_MOB',
});

/** Some users see this screen without the app's head. */
const waysBack = (user: User) => (hasRole(user, 'seller') ? [backLink] : [wayBack, backLink]);

/**
 * Both variants use the layout id INCIDENT_SWS. The wide one puts the ways back into a layout of
 * their own above it, the phone's puts them first in the same layout.
 */
export function incidentWorkspace(user: User) {
  const name = { LAYOUT_DISPLAY_NM: 'LBL_INCIDENT_WS' };
  // Slots place the widgets on the right without changing them, so the tabs can use the same
  // objects.
  const onTheRight = aboutOne.map((one) => slot(one, { BLOCK_POSITION: 'RIGHT' }));
  const layouts = forDevice(
    user,
    [
      layout('INCIDENT_BACK_SWS', waysBack(user), name),
      layout('INCIDENT_SWS', [list, legend, ...onTheRight], {
        ...name,
        LAYOUT_LAYOUT: 'TWO-COLUMN',
        LAYOUT_PROPORTION: '33,67',
      }),
    ],
    [layout('INCIDENT_SWS', [...waysBack(user), list, legend, tabs], name)],
  );
  return workspace('INCIDENT_WS', layouts);
}

/**
 * The numbers are positions in the column text of the list below: 0 is INCIDENT_ID, 1 MESSAGE, 2
 * STATUS_NAME and 3 INCIDENT_DATE. Change both together.
 */
const incidentLink = inlineTemplate(
  `<a class="vq-card" href="#" data-zav-do="incident" data-zav-arg="{{record.0.VALUE}}">
{{record.0.VALUE}} - {{record.1.VALUE}}<br><small>{{record.2.VALUE}} | {{record.3.VALUE}}</small>
</a>`,
);

/** Some sellers first see their incidents in a window. */
const sellerIncidents = rowList(
  'SELLER_INCIDENT_WGT',
  'INCIDENT_ID MESSAGE STATUS_NAME INCIDENT_DATE',
  incidentRecords,
  { TEMPLATE_ID: 'INCIDENT_LINK', TEMPLATE_CONFIG: incidentLink },
);

/**
 * The three detail widgets and the tabs that hold them are both listed, since a wide screen uses
 * the former directly.
 */
export const workspaceWidgets: Widget[] = [
  backLink,
  list,
  legend,
  ...aboutOne,
  tabs,
  sellerIncidents,
];
