import { withoutHeader } from '../../builders/screenTemplates';
import { container, widget, xColumn, yColumn } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { detailOf, isInGroup, onlyFor } from '../../core/sessions/roles';
import { INCIDENT_STATUSES } from '../incidents/incident';
import { incidentsOf } from '../incidents/state';

/** An officer who handles incidents has a queue. Those who approve see all incidents. */
function queueOf(context: Context) {
  const { user } = context;
  const { all } = incidentsOf(context);
  if (!isInGroup(user, 'DCEO')) return all;
  return all.filter(({ DCEO_ID }) => DCEO_ID === detailOf(user, 'userId'));
}

function countsByStatus(context: Context) {
  const queue = queueOf(context);
  return Object.entries(INCIDENT_STATUSES)
    .map(([status, STATUS_NAME]) => ({
      INCIDENT_STATUS: status,
      STATUS_NAME,
      COUNT: queue.filter(({ INCIDENT_STATUS }) => INCIDENT_STATUS === status).length,
    }))
    .filter(({ COUNT }) => COUNT > 0);
}

const statusChart = widget('INCIDENT_STATUS_COUNT_CHART_APP', 'CHART', {
  view: {
    VIEW_DISPLAY_NM: 'INCIDENT_STATUS_COUNT_CHART',
    FLD_CHART_TYPE: 'BAR2D',
    FLD_SWITCHING_CHARTS: 'COLUMN2D,PIE2D',
    FLD_COLUMN_LIST: [xColumn('STATUS_NAME', 'Status'), yColumn('COUNT', 'Incidents')],
    FLD_TOOLS_LIST: 'refresh,maximize',
  },
  records: onlyFor(['admin'], (_, context) => countsByStatus(context)),
  additionalData: { chartProperties: { decimals: '0', maxLabelWidthPercent: '55' } },
});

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
