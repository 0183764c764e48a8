/*
 * Refreshes the administrators' lists when a select above them changes, and offers the user's own
 * incidents as a version only where a list can show them. The same refresh is available to page
 * markup under two global names.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { listen, pageOwner } from '#kit/document/listen';
import { widgets } from '#workspace/widgets/widgets';
import { ownText } from '../../common/values/ownText';
import '../raising/openNewIncident';
import { restoreChoice, versionSelect } from './chosenFields';
import { ownIncidentsList, raisedByMe } from './listFields';
import './admin_newincident.vqtpl';
import './administration.css';

declare global {
  var applyAdminVerFilter: typeof refreshLists;
  var applyDceoFilter: typeof refreshLists;
}

const filteredWidgets = [
  ownIncidentsList,
  'ESCALATED_APP',
  'INCIDENT_ADMIN_WIDGET',
  'WATCH_LIST_APP',
  'BUYER_WATCHLIST_APP',
  'INCIDENT_RECOMMENDATION_APP',
];

function refreshLists(ignoreRefresh?: boolean): void {
  // Only the value true stops the refresh, so a call with no argument goes on.
  if (ignoreRefresh === true) return;
  for (const id of filteredWidgets) widgets.getWidget(id)?.refresh();
}

/** Removes this choice when the user opens a list that doesn't support it. */
function offerOwnIncidents(isOffered: boolean): void {
  const select = versionSelect();
  // Removing the option first keeps it from appearing twice when it is offered again.
  select?.querySelector(`[value="${raisedByMe}"]`)?.remove();
  if (isOffered) select?.add(new Option(ownText('Raised by me'), raisedByMe));
}

function startFilters({ elem }: { elem: HTMLElement }): void {
  offerOwnIncidents(true);
  // Comes after the option is added, since a select can't take a value that it has no option for:
  // a kept "RAISED_BY_ME" would be lost.
  restoreChoice();
  listen(pageOwner, elem, 'change', 'select', () => refreshLists());
}

VWEH.registerHandler('ADMIN_NEW_INCIDENT_APP', VWEC.WIDGET_RENDERED, startFilters);
// Runs before the new tab shows, so its list finds a version that it supports.
VWEH.registerHandler('ADMIN_APP', VWEC.BEFORE_TAB_CHANGE, (newTabId: string) =>
  offerOwnIncidents(newTabId === ownIncidentsList),
);
Object.assign(globalThis, { applyAdminVerFilter: refreshLists, applyDceoFilter: refreshLists });
