/*
 * Answers taps in the list of officers by rebuilding the area below it for the officer tapped.
 * `openCell` turns the column into a choice between queue and recommendations, `showOfficer`
 * stores the officer and replaces the slots, and the message bus then announces the tap. Stored
 * choice and saved list states are shared with the widgets, so they must be settled before any new
 * widget starts.
 */
import { MessageBus } from '#core/bus/messageBus';
import { bundleText } from '#core/texts/bundleText';
import { whenRemoved } from '#kit/document/elements/removal';
import { elementWithId } from '#kit/document/markup/controls';
import { widgets } from '#workspace/widgets/widgets';
import { forgetListState } from '../../common/lists/savedListState';
import { handleCellTaps } from '../../common/lists/tapHandlers';
import { recommendationState } from '../administration/recommendations';
import { chooseOfficer, type OfficerRow } from './dashboardChoice';
import { nameWidget, onFirstDrawing, scrollWhenDrawn } from './firstDrawing';
import { findSlot, removeSlot, showInSlot, slots } from './slots';
import { gridState } from './statusGrid';
import { widgetIds } from './widgetIds';

declare global {
  var handleDceoWiseClick: typeof showOfficer;
}

/** The administration's list has the same id but other records, and so has the list of the next officer. */
function forgetWithSlot(): void {
  // Finds only a slot that is already on the page, so this has to run after `showInSlot`.
  const slot = findSlot(slots.recommendations);
  if (slot) whenRemoved(slot, () => forgetListState(recommendationState));
}

/** Shows an officer's counters and incidents, or else the recommendations that wait for a decision. */
function showOfficer(officer: OfficerRow, showsQueue: boolean): void {
  // The widgets request their records as soon as they start.
  chooseOfficer(officer);
  // Otherwise the new grid could open at the page and filter saved for the previous officer.
  forgetListState(gridState);
  scrollWhenDrawn(showsQueue ? widgetIds.counters : widgetIds.recommendations);
  // Removal comes before the new slots, so that an old recommendations slot clears its list state
  // before the next widget requests records.
  for (const slot of Object.values(slots)) removeSlot(slot);
  const parent = elementWithId('DCEO_MUL_APP0');
  if (showsQueue) {
    showInSlot(slots.counters, widgetIds.counters, parent);
    showInSlot(slots.grid, widgetIds.grid, parent);
  } else {
    showInSlot(slots.recommendations, widgetIds.recommendations, parent);
    forgetWithSlot();
  }
  // The chart stays in place, so it needs a new title and a refresh to follow the officer.
  nameWidget(widgetIds.chart, bundleText('fulfilment', 'INCIDENT_STATUS_COUNT_CHART'));
  widgets.getWidget(widgetIds.chart)?.refresh();
}

function openCell(columnId: string, _value: unknown, officer: OfficerRow): void {
  // Any other column, such as OPEN_COUNT, opens the queue.
  const showsQueue = columnId !== 'PENDING_RECOMMENDED_COUNT';
  showOfficer(officer, showsQueue);
  MessageBus.publish(showsQueue ? 'groupclick' : 'Recommendation', officer);
}

handleCellTaps(widgetIds.officers, openCell);
onFirstDrawing(widgetIds.recommendations, () =>
  bundleText('fulfilment', 'INCIDENT_RECOMMENDATION_VIEW'),
);
globalThis.handleDceoWiseClick = showOfficer;
