import { merge } from '#server/core/merge';
import { administrationWidgets } from '#server/features/incidentScreens/administration';
import { workspaceWidgets } from '#server/features/incidentScreens/incidentWorkspace';
import { type IncidentFacts, makeIncident } from '#server/features/incidents/records/makeIncident';
import { openScreen, type Stage } from './marketStage';

const shortPages = { metadata: { VIEW_MD: { FLD_RECORDS_PER_PAGE: '2' } } };

const raisedAt = '2026-03-09T12:00:00+05:30';

/** Opens a marketplace whose only incidents are 501 to 506. These lists show them in this order, two on a page. */
export async function openIncidents(
  address: string,
  listIds: string[],
  { facts, ...options }: Stage & { facts?: Partial<IncidentFacts> } = {},
) {
  const lists = [...workspaceWidgets, ...administrationWidgets].filter(({ id }) =>
    listIds.includes(id),
  );
  const stage = await openScreen('', {
    widgets: lists.map((list) => merge(list, shortPages)),
    ...options,
  });
  const { page, server, atRest } = stage;
  server.incidents.all = ['501', '502', '503', '504', '505', '506'].map((INCIDENT_ID) =>
    makeIncident({ INCIDENT_ID, CREATED_AT: raisedAt, ...facts }),
  );
  await page.evaluate((hash) => location.assign(hash), address);
  await atRest();

  return {
    ...stage,
    /** Returns the fields of all requests of a list so far. */
    loads: (listId: string) => stage.sent({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: listId }),
  };
}
