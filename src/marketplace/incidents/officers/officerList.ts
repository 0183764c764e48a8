import { MessageBus } from '#core/bus/messageBus';
import { whenRemoved } from '#kit/document/removal';
import { widgets } from '#workspace/widgets/widgets';
import { forgetListState } from '../../common/lists/savedListState';
import { handleCellTaps } from '../../common/lists/tapHandlers';
import { recommendationState } from '../administration/recommendations';
import { chooseOfficer, type OfficerRow } from './dashboardChoice';
import { nameWidget, onFirstDrawing, scrollWhenDrawn, titleText } from './firstDrawing';
import { placeNamed, places, removePlace, showInPlace } from './places';
import { gridState } from './statusGrid';
import { widgetIds } from './widgetIds';

declare global {
  var handleDceoWiseClick: typeof showOfficer;
}

/** The administration has the same list, with other records. So has the next officer. */
function forgetWithPlace(): void {
  const place = placeNamed(places.recommendations);
  if (place) whenRemoved(place, () => forgetListState(recommendationState));
}

/** Shows an officer's counters and incidents, or else the recommendations that wait for a decision. */
function showOfficer(officer: OfficerRow, showsQueue: boolean): void {
  // The widgets ask for their records as soon as they are placed.
  chooseOfficer(officer);
  forgetListState(gridState);
  scrollWhenDrawn(showsQueue ? widgetIds.counters : widgetIds.recommendations);
  for (const place of Object.values(places)) removePlace(place);
  const parent = document.getElementById('DCEO_MUL_APP0');
  if (showsQueue) {
    showInPlace(places.counters, widgetIds.counters, parent);
    showInPlace(places.grid, widgetIds.grid, parent);
  } else {
    showInPlace(places.recommendations, widgetIds.recommendations, parent);
    forgetWithPlace();
  }
  nameWidget(widgetIds.chart, titleText('INCIDENT_STATUS_COUNT_CHART'));
  widgets.getWidget(widgetIds.chart)?.refresh();
}

function openCell(columnId: string, _value: unknown, officer: OfficerRow): void {
  const showsQueue = columnId !== 'PENDING_RECOMMENDED_COUNT';
  showOfficer(officer, showsQueue);
  MessageBus.publish(showsQueue ? 'groupclick' : 'Recommendation', officer);
}

handleCellTaps(widgetIds.officers, openCell);
onFirstDrawing(widgetIds.recommendations, () => titleText('INCIDENT_RECOMMENDATION_VIEW'));
globalThis.handleDceoWiseClick = showOfficer;
