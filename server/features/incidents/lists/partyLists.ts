import type { Context } from '../../../core/marketplace';
import { inUserLanguage } from '../../../core/startUp/texts';
import type { Fields } from '../../../core/transport/request';
import type { Incident, Side } from '../incident';
import { timeText } from '../records/times';
import { incidentsFor } from '../state';
import { incidentRow, stepRow } from './rows';

/** Returns the value of a request's filter on a column, if there is one. */
export function filterOn(fields: Fields, column: string): string | undefined {
  for (let number = 1; number <= Number(fields.COLUMN_COUNT ?? 0); number++) {
    if (fields[`FILTER${number}_FIELD`] === column) return fields[`FILTER${number}_VALUE_TXT`];
  }
}

const sides: Record<string, Side> = {
  RAISED_BY_ME: 'RAISED_BY',
  RAISED_AGAINST_ME: 'RAISED_AGAINST',
};

/** Applies the filter on the status. It has three further values, with which the parties choose a side. */
function watched(fields: Fields, context: Context): Incident[] {
  const choice = filterOn(fields, 'STATUS') ?? 'ALL';
  const incidents = incidentsFor(context, sides[choice]);
  if (choice === 'ALL' || sides[choice]) return incidents;
  return incidents.filter(({ INCIDENT_STATUS }) => INCIDENT_STATUS === choice);
}

const criteria: [field: string, valueIn: (incident: Incident) => string][] = [
  ['INCIDENT_ID', ({ INCIDENT_ID }) => INCIDENT_ID],
  ['INCIDENT_STATUS', ({ INCIDENT_STATUS }) => INCIDENT_STATUS],
  ['contract_number', ({ ORDER_NO }) => ORDER_NO],
  ['VERSION', ({ VERSION }) => VERSION],
  ['DCEO_ID', ({ DCEO_ID }) => DCEO_ID],
  ['CREATED_BY', ({ CREATED_BY }) => CREATED_BY],
];

/** Returns whether a request selects the incident by these fields. An empty field selects all. */
export const isAskedFor = (incident: Incident, fields: Fields): boolean =>
  criteria.every(([field, valueIn]) => !fields[field] || fields[field] === valueIn(incident));

/**
 * Serves any list of the user's incidents. Add all of it to the parts of the widget, since it applies the filter on
 * the status itself.
 */
export const incidentRecords = {
  records: (fields: Fields, context: Context) =>
    watched(fields, context)
      .filter((incident) => isAskedFor(incident, fields))
      .map((incident) => {
        const row = incidentRow(incident);
        return { ...row, STATUS_NAME: inUserLanguage(row.STATUS_NAME, context) };
      }),
  ownFilters: ['STATUS'],
};

/** Serves the thread of an incident. The list's filter selects the incident. */
export const threadRecords = {
  records: (_: Fields, context: Context) =>
    incidentsFor(context).flatMap((incident) =>
      incident.thread.map((step) => stepRow(incident, step)),
    ),
};

/** Serves the documents of an incident, the newest first. */
export const documentRecords = {
  records: (_: Fields, context: Context) =>
    incidentsFor(context).flatMap((incident) =>
      incident.documents.toReversed().map(({ reference, file, by, at }) => ({
        INCIDENT_ID: incident.INCIDENT_ID,
        DOCUMENT_NAME: file.name,
        DOCUMENT_REF_NAME: reference,
        ADDED_BY: by,
        ADDED_ON: timeText(at),
        INCIDENT_DATA: [{ STATUS: incident.INCIDENT_STATUS }],
      })),
    ),
};
