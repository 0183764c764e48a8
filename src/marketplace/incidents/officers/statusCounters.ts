/*
 * Draws the status counters of an officer and leads from a tap on one of them to the incidents
 * that it counts. Once the template has loaded, each counter's element gets a tap handler, which
 * stores the counter's status in vq.zav and then brings up the grid.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { widgets } from '#workspace/widgets/widgets';
import { addToRequests } from '../../common/lists/requestFields';
import { userDetails } from '../../common/session/userDetails';
import { ownText } from '../../common/values/ownText';
import { counters } from './counters';
import './dceo-view.vqtpl';
import { dashboardChoice } from './dashboardChoice';
import { onFirstDrawing, scrollToWidget, scrollWhenDrawn } from './firstDrawing';
import { findSlot, removeSlot, showInSlot, slots } from './slots';
import { widgetIds } from './widgetIds';

const isApprovingOfficer = (): boolean =>
  userDetails.isInGroup('ACEO') && userDetails.isInGroup('INCIDENT ACTION APPROVER');

/** Shows the incidents of a counter. An approving officer sees them below the counters. */
function showCounted({ status, title }: (typeof counters)[string]): void {
  vq.zav.decoIncidentStatus = status;
  if (isApprovingOfficer()) {
    // The earlier slot has to go first: findSlot returns the first element with an item id, so
    // with two of them it would keep finding the old one.
    removeSlot(slots.grid);
    scrollWhenDrawn(widgetIds.grid);
    showInSlot(slots.grid, widgetIds.grid, findSlot(slots.counters));
    return;
  }
  // Here the grid stays in place and only gets a new title and new data.
  const grid = widgets.getWidget(widgetIds.grid);
  grid?.setTitle(ownText(title));
  grid?.refresh();
  scrollToWidget(widgetIds.grid);
}

function bindCounters({ elem }: { elem: HTMLElement }): void {
  for (const [id, counter] of Object.entries(counters)) {
    elem.querySelector(`#${id}`)?.addEventListener(
      'click',
      onFirstTap(() => showCounted(counter)),
    );
  }
}

// An empty officer id also falls back to the user's own.
addToRequests(widgetIds.counters, () => ({
  DCEO_ID: dashboardChoice().officerId || userDetails.getUserId(),
}));
VWEH.registerHandler(widgetIds.counters, VWEC.AFTER_TEMPLATE_LOAD, bindCounters);
onFirstDrawing(widgetIds.counters, () => bundleText('fulfilment', 'DCEO_VIEW_VQTPL_VW'));
