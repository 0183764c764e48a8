/*
 * Turns the incidents about catalogue offers into rows for a list and into counts for two charts.
 * All three go through one wrapper, which admits administrators only and narrows the incidents
 * before anything is selected or counted.
 */
import type { Context } from '../../core/marketplace';
import { onlyFor } from '../../core/sessions/roles';
import type { Fields } from '../../core/transport/request';
import { INCIDENT_STATUSES, type Incident } from '../incidents/incident';
import { incidentRow } from '../incidents/lists/rows';
import { incidentsOf } from '../incidents/state';
import { dayOf } from '../views/values';

/** The fields by which a request selects incidents. */
const criteria = ['INCIDENT_FOR', 'OFFERING_TYPE', 'INCIDENT_STATUS', 'REASON'] as const;

const onOffers = (context: Context): Incident[] =>
  incidentsOf(context).all.filter(({ INCIDENT_FOR }) => INCIDENT_FOR === 'CATALOG');

/**
 * The role check lies here, so a new record source should be built with this function too.
 */
const fromOffers = (select: (incidents: Incident[], fields: Fields) => object[]) =>
  onlyFor(['admin'], (fields: Fields, context) => select(onOffers(context), fields));

/**
 * An absent or empty criterion matches everything, and the given ones must all match. The day's
 * parts are turned round for display: 2024-03-05 becomes 05/03/2024.
 */
export const incidentRows = fromOffers((incidents, fields) =>
  incidents
    .filter((incident) =>
      criteria.every((name) => !fields[name] || fields[name] === incident[name]),
    )
    .map((incident) => ({
      ...incidentRow(incident),
      STATUS_NAME: INCIDENT_STATUSES[incident.INCIDENT_STATUS],
      RAISED_ON: dayOf(incident.CREATED_AT).split('-').reverse().join('/'),
    })),
);

/**
 * A status without incidents still gets a row with a count of 0, so the chart's columns stay the
 * same.
 */
export const countsByStatus = fromOffers((incidents) =>
  Object.entries(INCIDENT_STATUSES).map(([INCIDENT_STATUS, STATUS_NAME]) => ({
    INCIDENT_STATUS,
    STATUS_NAME,
    COUNT: incidents.filter((incident) => incident.INCIDENT_STATUS === INCIDENT_STATUS).length,
  })),
);

/**
 * Here only reasons that occur get a row, in the order in which they first appear; without
 * incidents the result is empty.
 */
export const countsByReason = fromOffers((incidents) =>
  [...new Set(incidents.map(({ REASON }) => REASON))].map((REASON) => ({
    REASON,
    COUNT: incidents.filter((incident) => incident.REASON === REASON).length,
  })),
);
