import { MessageBus } from '#core/bus/messageBus';
import type { Owner } from '#core/components/lifetime';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { leaveRecord } from '#workspace/utilities/noteScreen';
import { areAlike } from '../../common/templateHelpers/operators';
import type { IncidentRecord } from '../incidentRecord';
import { askIncident } from '../requests/askIncident';

declare global {
  interface VqZav {
    SELECTED_INCIDENT?: IncidentRecord;
    /** The page of the list that was loaded last. */
    INCIDENT_APP_DATA_STORE?: IncidentRecord[];
  }
  var triggerRowClick: typeof selectIncident;
  var getZavRowIndex: typeof indexOfSelected;
}

/** The forms for actions and for attachments are told of the selected incident in this order. */
export const topics = { actions: 'INCIDENT_SELECTED', attachments: 'INCIDENT_SELECTED_ATTACHMENT' };

/** The incident that is loading. An answer for another one is ignored. */
let awaited: { incidentId: string } | undefined;

/** Returns the id of the incident that the user has asked for, even while it is still loading. */
export const wantedIncidentId = (): string | undefined =>
  awaited?.incidentId ?? vq.zav.SELECTED_INCIDENT?.INCIDENT_ID;

/** Returns the index of the selected incident on the list's page, or an empty text. */
function indexOfSelected(): number | '' {
  const { INCIDENT_APP_DATA_STORE: page = [], SELECTED_INCIDENT: selected } = vq.zav;
  const index = page.findIndex(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, selected?.INCIDENT_ID));
  return selected && index >= 0 ? index : '';
}

/**
 * Returns whether another incident is loading. The screen still shows the earlier one, and nothing may be done about
 * that any more.
 */
export const isLeaving = (): boolean =>
  awaited !== undefined && !areAlike(awaited.incidentId, vq.zav.SELECTED_INCIDENT?.INCIDENT_ID);

/** Keeps the selected incident, and ignores one that is still loading. */
export function keepIncident(): void {
  awaited = undefined;
}

function announce(incident: IncidentRecord): void {
  vq.zav.SELECTED_INCIDENT = incident;
  MessageBus.publish(topics.actions, incident);
  MessageBus.publish(topics.attachments, incident);
}

/**
 * Loads an incident and shows it in all parts of the workspace. Without an id it shows the list's first record as it
 * is. Resolves with whether the incident is selected now. A failed request changes nothing, and neither does one that
 * a later call has replaced.
 */
export async function selectIncident(incidentId?: string): Promise<boolean> {
  if (!incidentId) {
    keepIncident();
    announce(vq.zav.INCIDENT_APP_DATA_STORE?.[0] ?? {});
    return true;
  }
  const asked = { incidentId };
  awaited = asked;
  if (vq.zav.SELECTED_INCIDENT && isLeaving()) leaveRecord();
  const answer = await askIncident('INCIDENT_VIEW_DETAIL', {
    VIEW_TYPE: 'INCIDENT_DETAIL_VIEW',
    INCIDENT_ID: incidentId,
    ACTION: 'SEARCH_RECORD',
  });
  if (awaited !== asked) return false;
  awaited = undefined;
  const [incident] = answer?.INCIDENT_DATA ?? [];
  if (incident) announce(incident);
  else if (answer) showErrorWin(answer.message);
  return Boolean(incident);
}

/**
 * Returns whether the selected incident passes a test. One that fails is loaded anew first, since it may have been on
 * the screen for days. Resolves without a result if the user has been told that this is impossible.
 */
export async function passesNow(
  incidentId: string,
  test: (incident: IncidentRecord) => boolean,
): Promise<boolean | undefined> {
  const passes = () => test(vq.zav.SELECTED_INCIDENT ?? {});
  if (passes()) return true;
  return (await selectIncident(incidentId)) ? passes() : undefined;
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

/** Runs when a workspace opens, before its widgets start, so that each visit begins anew. */
function forgetIncident(): void {
  keepIncident();
  vq.zav.SELECTED_INCIDENT = undefined;
  vq.zav.INCIDENT_APP_DATA_STORE = undefined;
}

MessageBus.subscribe('WORKSPACE_CHANGE', 'incidents', undefined, forgetIncident);
Object.assign(globalThis, { triggerRowClick: selectIncident, getZavRowIndex: indexOfSelected });
