/*
 * Builds two dashboards on the work with incidents: one has counters, a queue and a chart, the
 * other a table of officers, the same chart and room for a chosen officer. The figures come from
 * the record sources for officers, and the widgets here just say how to draw them. Both dashboards
 * are registered together with an empty widget, which is where the app puts the one that fits the
 * user.
 */
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import {
  column,
  container,
  inlineTemplate,
  type Widget,
  widget,
  xColumn,
  yColumn,
} from '../../builders/widgets';
import {
  counterRecords,
  officerRecords,
  queueRecords,
  statusRecords,
} from '../incidents/lists/officerFigures';
import { drawnBy, rowList } from './rowTemplates';

/**
 * The view id is also the title key, unlike in the lists, whose titles start with LBL_.
 */
const counters = templateTile('DCEO_VIEW_VQTPL_APP', 'dceo-view', {
  ...counterRecords,
  view: { VIEW_ID: 'DCEO_VIEW_VQTPL_VW', VIEW_DISPLAY_NM: 'DCEO_VIEW_VQTPL_VW' },
});

/**
 * The template new_incident reads the cells by index, so noData keeps its place at 5. The ids of
 * the view are set next to the template's fields, as drawnBy gives none.
 */
const queue = rowList(
  'DCEO_STATUS_GRID_VIEW_APP',
  'INCIDENT_ID MESSAGE STATUS_NAME SEVERITY_CLASS INCIDENT_DATE noData',
  queueRecords,
  {
    ...drawnBy('new_incident'),
    VIEW_ID: 'DCEO_STATUS_GRID_VIEW',
    VIEW_DISPLAY_NM: 'DCEO_STATUS_GRID_VIEW',
  },
);

/**
 * Each record is one bar, with the status name on one axis and its count on the other. Counts are
 * whole numbers, hence no decimals. Both dashboards hold this same object, so a change shows in
 * both.
 */
const statusChart = widget('INCIDENT_STATUS_COUNT_CHART_APP', 'CHART', {
  view: {
    VIEW_DISPLAY_NM: 'INCIDENT_STATUS_COUNT_CHART',
    FLD_CHART_TYPE: 'BAR2D',
    FLD_SWITCHING_CHARTS: 'COLUMN2D,PIE2D',
    FLD_COLUMN_LIST: [xColumn('STATUS_NAME', 'Status'), yColumn('COUNT', 'Incidents')],
    FLD_TOOLS_LIST: 'refresh,maximize',
  },
  ...statusRecords,
  additionalData: { chartProperties: { decimals: '0', maxLabelWidthPercent: '55' } },
});

/** A tap on a number lists what it counts. */
const officers = widget('DCEO_LISTING_GRID_VIEW_WGT', 'CLASSIC_GRID', {
  ...officerRecords,
  view: {
    VIEW_DISPLAY_NM: 'LBL_DCEO_LISTING_GRID_VIEW_WGT',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_TOOLS_LIST: 'refresh',
    FLD_COLUMN_LIST: [
      column('FIRST_NAME', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'OFFICER_FIRST_NAME' }),
      column('LAST_NAME', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'OFFICER_LAST_NAME' }),
      column('OPEN_COUNT', 'int'),
      column('PENDING_RECOMMENDED_COUNT', 'int'),
      column('CLOSED_COUNT', 'int'),
    ],
  },
});

/** The app adds the chosen officer's widgets to this element. */
const chosenOfficer = widget('DCEO_CHOSEN_APP', 'TEMPLATE', {
  ...withoutHeader,
  view: {
    VIEW_DISPLAY_NM: 'LBL_DCEO_CHOSEN_APP',
    TEMPLATE_CONFIG: inlineTemplate(
      '<p>{{getBundleValue "fulfilment" "LBL_DCEO_CHOSEN_APP"}}</p><div id="DCEO_MUL_APP0"></div>',
    ),
  },
  records: [{}],
});

/**
 * Both stacks have the title of the empty widget, although their header is hidden.
 */
const dashboard = (id: string, children: Widget[]) => ({
  ...container(id, 'STACK', children, { WGT_DISPLAY_NM: 'LBL_DCEO_EMPTY_APP' }),
  ...withoutHeader,
});

/** The app draws one of the two dashboards into the empty widget, depending on the user's groups. */
export const officerWidgets: Widget[] = [
  widget('DCEO_EMPTY_APP', 'EMPTY', {
    view: { VIEW_DISPLAY_NM: 'LBL_DCEO_EMPTY_APP' },
    ...withoutHeader,
  }),
  dashboard('DCEO_MULTI_APP', [counters, queue, statusChart]),
  dashboard('ACEO_MUL_APP', [officers, statusChart, chosenOfficer]),
  counters,
  queue,
  statusChart,
  officers,
  chosenOfficer,
];
