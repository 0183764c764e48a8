import type { Context } from '../../../core/marketplace';
import { detailOf, isInGroup, onlyFor } from '../../../core/sessions/roles';
import type { Fields } from '../../../core/transport/request';
import type { Incident } from '../incident';
import { timeText } from '../records/times';
import { incidentsOf } from '../state';
import { isAskedFor } from './partyLists';
import { incidentRow, stepRow } from './rows';

type RowsOf<Row> = (incidents: Incident[], fields: Fields, now: Date) => Row[];

/** Serves administrators with rows made from those incidents that the request asks for. */
export const fromIncidents = <Row extends object>(rowsOf: RowsOf<Row>) => ({
  records: onlyFor(['admin'], (fields: Fields, context) => {
    const incidents = incidentsOf(context).all.filter((one) => isAskedFor(one, fields));
    return rowsOf(incidents, fields, context.now());
  }),
});

/** Serves from a queue. An officer who names none gets the own one, and other users get all. */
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

/** Serves what was done on any incident, the last step first. */
export const activityRecords = fromIncidents((incidents) =>
  incidents
    .flatMap((incident) => incident.thread.map((step) => ({ incident, step })))
    .sort((one, other) => Date.parse(other.step.at) - Date.parse(one.step.at))
    .map(({ incident, step }) => stepRow(incident, step)),
);

/** A recommendation is pending until its incident goes on. */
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

/** Serves all recommendations, or the pending ones if the request has the type "RECOMMEND". */
export const recommendationRecords = fromIncidents((incidents, { STATUS_TYPE }) =>
  incidents
    .flatMap(recommendationsOn)
    .filter((row) => !STATUS_TYPE || row.STATUS_TYPE === STATUS_TYPE),
);
