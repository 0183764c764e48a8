import type { Context } from '../../../core/marketplace';
import { detailOf, isInGroup, onlyFor } from '../../../core/sessions/roles';
import type { Fields } from '../../../core/transport/request';
import type { Incident } from '../incident';
import { timeText } from '../records/times';
import { incidentsOf } from '../state';
import { isAskedFor } from './partyLists';
import { incidentRow, stepRow } from './rows';

type RowsOf<Row> = (incidents: Incident[], fields: Fields, now: Date) => Row[];

/** Serves administrators with rows for the incidents that the request selects. */
export const fromIncidents = <Row extends object>(rowsOf: RowsOf<Row>) => ({
  records: onlyFor(['admin'], (fields: Fields, context) => {
    const incidents = incidentsOf(context).all.filter((one) => isAskedFor(one, fields));
    return rowsOf(incidents, fields, context.now());
  }),
});

/** Serves the queue of one officer. By default officers get their own queue, and other users all queues. */
export const fromQueue = <Row extends object>(rowsOf: RowsOf<Row>) => {
  const { records } = fromIncidents(rowsOf);
  return {
    records(fields: Fields, context: Context) {
      const { user } = context;
      const isOwn = !fields.DCEO_ID && isInGroup(user, 'DCEO');
      return records(isOwn ? { ...fields, DCEO_ID: detailOf(user, 'userId') } : fields, context);
    },
  };
};

export const escalatedRecords = fromIncidents((incidents) =>
  incidents.filter(({ INCIDENT_STATUS }) => INCIDENT_STATUS === 'EscalatedToZav').map(incidentRow),
);

/** Serves the steps of all incidents, the latest first. */
export const activityRecords = fromIncidents((incidents) =>
  incidents
    .flatMap((incident) => incident.thread.map((step) => ({ incident, step })))
    .sort((one, other) => Date.parse(other.step.at) - Date.parse(one.step.at))
    .map(({ incident, step }) => stepRow(incident, step)),
);

/** A recommendation is pending until the next step of its incident. */
export const isPending = ({ INCIDENT_STATUS }: Incident) => INCIDENT_STATUS === 'RECOMMEND_ACTION';

const recommendationsOn = (incident: Incident) =>
  incident.recommendations.map(({ type, productNo = '', by, at }) => ({
    ...incidentRow(incident),
    STATUS_TYPE: isPending(incident) ? 'RECOMMEND' : 'SETTLED',
    RECOMMENDATION_TYPE: type,
    PRODUCT_NO: productNo,
    RECOMMENDED_BY: by,
    RECOMMENDED_ON: timeText(at),
  }));

/** Serves all recommendations, or only the pending ones if the request has the type "RECOMMEND". */
export const recommendationRecords = fromIncidents((incidents, { STATUS_TYPE }) =>
  incidents
    .flatMap(recommendationsOn)
    .filter((row) => !STATUS_TYPE || row.STATUS_TYPE === STATUS_TYPE),
);
