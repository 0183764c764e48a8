import { vq } from '#core/root';
import { isFromEdge, type SwipeStart } from '#kit/document/gestures';
import { wantedIncidentId } from '../selection/selection';
import { incidentList } from '../workspace/list/incidentList';
import { showIncident } from '../workspace/showIncident';
import { slideOver } from './slideOver';
import { clearSwipe, markSwipe } from './swipeMarks';
import { swipeTarget } from './swipeTarget';

/** The answer of the page then shows its first or its last incident. */
function turnPage(page: number, steps: number): boolean {
  markSwipe(page, steps < 0);
  const turns = incidentList()?.turnTo?.(page) === true;
  if (!turns) clearSwipe();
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

export function followSwipes(details: HTMLElement): void {
  const react =
    (steps: 1 | -1) =>
    ({ detail }: CustomEvent<SwipeStart>) => {
      if (!isFromEdge(detail)) swipe(details, steps);
    };
  details.addEventListener('swipeleft', react(1));
  details.addEventListener('swiperight', react(-1));
}
