/*
 * Sets up the grid of an officer's incidents: the fields that it requests, its answer when there
 * is no data and its first title. Officer and status come from dashboardChoice when they are
 * needed, not when the grid is registered.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListAnswer } from '#core/store/listAnswer';
import { bundleText } from '#core/texts/bundleText';
import { setNoDataResponse } from '../../common/lists/answers';
import { registerIncidentList } from '../../common/lists/incidentLists';
import { titleOfStatus } from './counters';
import { dashboardChoice } from './dashboardChoice';
import { onFirstDrawing } from './firstDrawing';
import { widgetIds } from './widgetIds';

/** The members that keep the filters and the page while the user looks at an incident. */
export const gridState = { filters: 'adminDashboardFilter', page: 'adminDashboardPage' };

registerIncidentList(widgetIds.grid, {
  ...gridState,
  tabId: 1,
  // With officer 7 and no status this gives DCEO_ID 7 and an empty CURRENT_VIEW. Without an
  // officer DCEO_ID is left out altogether.
  fields() {
    const { officerId, status = '' } = dashboardChoice();
    return { ...(officerId && { DCEO_ID: officerId }), CURRENT_VIEW: status };
  },
});
VWEH.registerHandler(
  widgetIds.grid,
  VWEC.AFTER_DATA_LOAD,
  (_id: string, _params: unknown, _network: unknown, answer: ListAnswer) =>
    setNoDataResponse(answer),
);
onFirstDrawing(
  widgetIds.grid,
  () =>
    titleOfStatus(dashboardChoice().status) ?? bundleText('fulfilment', 'DCEO_STATUS_GRID_VIEW'),
);
