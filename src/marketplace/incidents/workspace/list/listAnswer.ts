import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListAnswer } from '#core/store/listAnswer';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { setNoDataResponse } from '../../../common/lists/answers';
import { isPhone } from '../../../common/screens/isPhone';
import { areAlike } from '../../../common/templateHelpers/operators';
import { whenNoForm } from '../../forms/incidentForms';
import type { IncidentRecord } from '../../incidentRecord';
import { incidentOfStep } from '../../phone/detailsStep';
import { areDetailsShown, showLegend, showList } from '../../phone/sides';
import { takeSwipe } from '../../phone/swipeMarks';
import { wantedIncidentId } from '../../selection/selection';
import { showIncident } from '../showIncident';
import { markActiveRow } from './activeRow';
import { nextIncident } from './nextIncident';

declare global {
  var addToRowClick: typeof rememberAction;
}

let actedOnId: string | undefined;
let markedId: string | undefined;
let returnedToId: string | undefined;
/** The incident that the user wanted to see when the list began to load. */
let wantedBefore: string | undefined;
/** Returns whether a phone still shows the details from which the list began to load. */
let showsEarlierDetails = () => false;

/** After an action the list reloads, and then shows this incident again. */
export function rememberAction(incidentId?: string): void {
  actedOnId = incidentId;
}

/** The list calls this when it starts, before an incident can open from it. */
export function noteReturn(): void {
  returnedToId = incidentOfStep();
}

/** Call this before each request of the list. */
export function noteRequest(): void {
  wantedBefore = wantedIncidentId();
  showsEarlierDetails = areDetailsShown() ? noteScreen() : () => false;
}

/**
 * Returns the incident to which the user has gone on since an action, or while the list was loading. Their next step
 * would otherwise be about another one.
 */
function chosenMeanwhile(): string | undefined {
  const wantedId = wantedIncidentId();
  return actedOnId || !areAlike(wantedId, wantedBefore) ? wantedId : undefined;
}

/** On a phone too, the row of an incident is marked after an action on it. */
export const markLoadedPage = (): void => markActiveRow(markedId);

/** Handles a page of the list before its rows are drawn. */
export function takeListAnswer(
  _widgetId: string,
  { currentPage }: RequestParams,
  _network: unknown,
  answer: ListAnswer,
): void {
  setNoDataResponse(answer);
  const records = (answer.response.value.ALL_RECORDS || []) as IncidentRecord[];
  vq.zav.INCIDENT_APP_DATA_STORE = records;
  const isEmpty = records[0]?.noData === true;
  showLegend(!isEmpty);
  const swipedTo = takeSwipe(Number(currentPage));
  const next = nextIncident({
    records,
    isPhone: isPhone(),
    swipedTo,
    chosenId: chosenMeanwhile(),
    actedOnId,
    returnedToId,
  });
  returnedToId = undefined;
  markedId = records.find(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, actedOnId))?.INCIDENT_ID;
  // If the page has become empty, the list shows the first one.
  if (!isEmpty) actedOnId = undefined;
  // An incident to which the user has gone on while the list was loading stays.
  if (!swipedTo && showsEarlierDetails()) showList();
  if (next) whenNoForm(vq.zav.SELECTED_INCIDENT?.INCIDENT_ID, () => void showIncident(next));
}

globalThis.addToRowClick = rememberAction;
