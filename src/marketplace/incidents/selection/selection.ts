import { MessageBus } from '#core/bus/messageBus';
import type { Owner } from '#core/components/lifetime';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { htmlEncode } from '#core/values/texts';
import type { IncidentRecord } from '../incidentRecord';
import { askIncident } from '../requests/askIncident';

declare global {
  interface VqZav {
    SELECTED_INCIDENT?: IncidentRecord;
    /** Holds the page of the list that was loaded last. */
    INCIDENT_APP_DATA_STORE?: IncidentRecord[];
  }
  var triggerRowClick: typeof selectIncident;
}

/** The forms for actions and for attachments hear of the incident in this order. */
export const topics = { actions: 'INCIDENT_SELECTED', attachments: 'INCIDENT_SELECTED_ATTACHMENT' };

/** Names the incident that is on its way. An answer for another one comes too late. */
let awaited: { incidentId: string } | undefined;

/** Returns the incident that the user wants to see, also while it is still on its way. */
export const wantedIncidentId = (): string | undefined =>
  awaited?.incidentId ?? vq.zav.SELECTED_INCIDENT?.INCIDENT_ID;

/**
 * Says whether another incident is on its way. The screen still shows the one before, so nothing may be done
 * about that any more.
 */
export const isLeaving = (): boolean =>
  awaited !== undefined && awaited.incidentId !== vq.zav.SELECTED_INCIDENT?.INCIDENT_ID;

/** Keeps the selected incident. One that is still on its way is no longer wanted. */
export function keepIncident(): void {
  awaited = undefined;
}

function announce(incident: IncidentRecord): void {
  vq.zav.SELECTED_INCIDENT = incident;
  MessageBus.publish(topics.actions, incident);
  MessageBus.publish(topics.attachments, incident);
}

/**
 * Loads an incident and shows it in all parts of the workspace. Without an id the list's first
 * record is shown as it stands. Resolves with whether it is now the selected one: a failed request,
 * and one that was overtaken, change nothing.
 */
export async function selectIncident(incidentId?: string): Promise<boolean> {
  if (!incidentId) {
    keepIncident();
    announce(vq.zav.INCIDENT_APP_DATA_STORE?.[0] ?? {});
    return true;
  }
  const asked = { incidentId };
  awaited = asked;
  const answer = await askIncident('INCIDENT_VIEW_DETAIL', {
    VIEW_TYPE: 'INCIDENT_DETAIL_VIEW',
    INCIDENT_ID: incidentId,
    ACTION: 'SEARCH_RECORD',
  });
  if (awaited !== asked) return false;
  awaited = undefined;
  const [incident] = answer?.INCIDENT_DATA ?? [];
  if (incident) announce(incident);
  else if (answer) showErrorWin(htmlEncode(answer.message));
  return Boolean(incident);
}

/** Shows the selected incident, now and after each change, until the owner ends. */
export function followSelection(
  part: keyof typeof topics,
  owner: Owner,
  show: (incident: IncidentRecord) => void,
): void {
  const scope = {};
  const { SELECTED_INCIDENT } = vq.zav;
  if (SELECTED_INCIDENT) show(SELECTED_INCIDENT);
  MessageBus.subscribe(topics[part], 'NAMESPACE', scope, show);
  owner.own(() => MessageBus.unsubscribe(topics[part], 'NAMESPACE', scope));
}

/** The bus tells of a workspace that opens, before its widgets start. Each visit begins anew. */
function forgetIncident(): void {
  keepIncident();
  vq.zav.SELECTED_INCIDENT = undefined;
  vq.zav.INCIDENT_APP_DATA_STORE = undefined;
}

MessageBus.subscribe('WORKSPACE_CHANGE', 'incidents', undefined, forgetIncident);
globalThis.triggerRowClick = selectIncident;
