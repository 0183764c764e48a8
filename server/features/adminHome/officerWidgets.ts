/*
 * Builds the officers' widgets around one chart that counts incidents by status. Both dashboards
 * hold the same chart object, which also stands in the list by itself, so a change to it shows in
 * all these places.
 */
import { withoutHeader } from '../../builders/screenTemplates';
import { container, widget, xColumn, yColumn } from '../../builders/widgets';
import { statusRecords } from '../incidents/lists/officerFigures';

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

/**
 * `withoutHeader` is spread last, so its fields win over those that `container` sets.
 */
const dashboard = (id: string) => ({
  ...container(id, 'STACK', [statusChart], { WGT_DISPLAY_NM: 'LBL_DCEO_EMPTY_APP' }),
  ...withoutHeader,
});

/** The app draws one of the two dashboards into the empty widget, by the user's groups. */
export const officerWidgets = [
  widget('DCEO_EMPTY_APP', 'EMPTY', {
    view: { VIEW_DISPLAY_NM: 'LBL_DCEO_EMPTY_APP' },
    ...withoutHeader,
  }),
  dashboard('DCEO_MULTI_APP'),
  dashboard('ACEO_MUL_APP'),
  statusChart,
];
