import { vq } from '#core/root';
import { isFromEdge, type SwipeStart } from '#kit/document/gestures/gestures';
import { wantedIncidentId } from '../selection/selection';
import { incidentList } from '../workspace/list/incidentList';
import { showIncident } from '../workspace/showIncident';
import { slideOver } from './slideOver';
import { markSwipe } from './swipeMarks';
import { swipeTarget } from './swipeTarget';

/**
 * Requests a page, and marks which of its incidents to show. While another page is loading the list refuses, and the
 * earlier mark stays.
 */
function turnPage(page: number, steps: number): boolean {
  const turns = incidentList()?.turnTo?.(page) === true;
  if (turns) markSwipe(page, steps < 0);
  return turns;
}

/** Goes from incident to incident, and from page to page of the list behind them. */
function swipe(details: HTMLElement, steps: 1 | -1): void {
  const records = vq.zav.INCIDENT_APP_DATA_STORE ?? [];
  const page = incidentList()?.getCurrentPage() ?? 1;
  const target = swipeTarget({ records, incidentId: wantedIncidentId(), page }, steps);
  if (!target) return;
  if ('incident' in target) void showIncident(target.incident);
  else if (!turnPage(target.page, steps)) return;
  slideOver(details, steps);
}

const swipeHandler =
  (steps: 1 | -1) =>
  ({ currentTarget, detail }: CustomEvent<SwipeStart>): void => {
    if (!isFromEdge(detail)) swipe(currentTarget as HTMLElement, steps);
  };

const incidentSwipeLeftHandler = swipeHandler(1);
const incidentSwipeRightHandler = swipeHandler(-1);

export function followSwipes(details: HTMLElement): void {
  details.addEventListener('swipeleft', incidentSwipeLeftHandler);
  details.addEventListener('swiperight', incidentSwipeRightHandler);
}

Object.assign(globalThis, { incidentSwipeLeftHandler, incidentSwipeRightHandler });
