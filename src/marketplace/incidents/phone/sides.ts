import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { isPhone } from '../../common/screens/isPhone';
import { widgetIds } from '../workspace/widgetIds';
import { showGuideMask } from './guide';

/** A phone has room for one side: the list with its legend, or the details. */
let showsDetails = false;
let hasIncidents = true;
/** The user comes back to this place of the list. */
let listPlace = 0;

function toggle(widgetId: string, isShown: boolean): void {
  const widget = widgets.getWidget(widgetId);
  if (isShown) widget?.show();
  else widget?.hide();
}

/** Shows what belongs on the screen. The widgets start one by one, so each calls it when it starts. */
export function placeSides(): void {
  toggle(widgetIds.legend, hasIncidents && !showsDetails);
  if (!isPhone()) return;
  toggle(widgetIds.list, !showsDetails);
  toggle(widgetIds.phoneDetails, showsDetails);
}

export function showLegend(isNeeded: boolean): void {
  hasIncidents = isNeeded;
  placeSides();
}

export function showDetails(): void {
  if (showsDetails) return;
  listPlace = scrollY;
  showsDetails = true;
  placeSides();
  $(window).scrollTop(0);
  showGuideMask();
}

export function showList(): void {
  if (!showsDetails) return;
  showsDetails = false;
  placeSides();
  $(window).scrollTop(listPlace);
}

export function resetSides(): void {
  showsDetails = false;
  hasIncidents = true;
}
