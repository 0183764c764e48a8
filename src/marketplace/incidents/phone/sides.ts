import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import { leaveRecord } from '#workspace/utilities/noteScreen';
import { widgets } from '#workspace/widgets/widgets';
import { isPhone } from '../../common/screens/isPhone';
import { widgetIds } from '../workspace/widgetIds';
import { enterIncident, leaveIncident } from './detailsStep';
import { showGuideMask } from './guide';

/** A phone shows only one side: the list with its legend, or the details. */
let showsDetails = false;
let hasIncidents = true;
/** How far the list was scrolled when the user left it. */
let listScroll = 0;

function toggle(widgetId: string, isShown: boolean): void {
  const widget = widgets.getWidget(widgetId);
  if (isShown) widget?.show();
  else widget?.hide();
}

/** Shows and hides the widgets. They start one by one, so each of them calls this when it starts. */
export function updateSides(): void {
  toggle(widgetIds.legend, hasIncidents && !showsDetails);
  if (!isPhone()) return;
  toggle(widgetIds.list, !showsDetails);
  toggle(widgetIds.phoneDetails, showsDetails);
}

export function showLegend(isNeeded: boolean): void {
  hasIncidents = isNeeded;
  updateSides();
}

export const areDetailsShown = (): boolean => showsDetails;

const placeOf = (widgetId: string): HTMLElement | undefined =>
  controlsIn(document, `[data-widgetid="${widgetId}"]`)[0];

/**
 * Shows the details in place of the list. On a screen of the server's own they may stand below the list, which then stays,
 * since nothing there leads back to it.
 */
export function showDetails(incidentId: string): void {
  if (!placeOf(widgetIds.phoneDetails)) {
    placeOf(widgetIds.details)?.scrollIntoView();
    return;
  }
  enterIncident(incidentId);
  if (showsDetails) return;
  listScroll = scrollY;
  showsDetails = true;
  updateSides();
  dropSecondTap();
  $(window).scrollTop(0);
  showGuideMask();
}

export function showList(): void {
  if (!showsDetails) return;
  showsDetails = false;
  leaveRecord();
  leaveIncident();
  updateSides();
  dropSecondTap();
  $(window).scrollTop(listScroll);
}

export function resetSides(): void {
  showsDetails = false;
  hasIncidents = true;
}
