import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListAnswer } from '#core/store/listAnswer';
import { setNoDataResponse } from '../../../common/lists/answers';
import { isPhone } from '../../../common/screens/isPhone';
import { areAlike } from '../../../common/templateHelpers/operators';
import { whenNoForm } from '../../forms/incidentForms';
import type { IncidentRecord } from '../../incidentRecord';
import { incidentOfStep } from '../../phone/detailsStep';
import { showLegend, showList } from '../../phone/sides';
import { takeSwipe } from '../../phone/swipeMarks';
import { showIncident } from '../showIncident';
import { markActiveRow } from './activeRow';
import { nextIncident } from './nextIncident';

declare global {
  var addToRowClick: typeof rememberAction;
}

let actedOnId: string | undefined;
let markedId: string | undefined;
let returnedToId: string | undefined;

/** After an action the list reloads, and then shows this incident again. */
export function rememberAction(incidentId?: string): void {
  actedOnId = incidentId;
}

/** The list calls this when it starts, before an incident can open from it. */
export function noteReturn(): void {
  returnedToId = incidentOfStep();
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
  const next = nextIncident({ records, isPhone: isPhone(), swipedTo, actedOnId, returnedToId });
  returnedToId = undefined;
  markedId = records.find(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, actedOnId))?.INCIDENT_ID;
  // If the page has become empty, the list shows the first one.
  if (!isEmpty) actedOnId = undefined;
  if (!swipedTo) showList();
  if (next) whenNoForm(vq.zav.SELECTED_INCIDENT?.INCIDENT_ID, () => void showIncident(next));
}

globalThis.addToRowClick = rememberAction;
