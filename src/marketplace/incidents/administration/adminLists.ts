/*
 * Sets up the administrators' two incident lists: what each one sends, and what is kept when the
 * user opens an incident from it. Leaving keeps the choices above the lists and notes the row, and
 * the next of the two lists to draw its rows uses up that note. Loading the module also registers
 * the filters, recommendations and watch lists through its imports, and puts a global
 * applyFilterParams in place that adds the chosen fields.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { applyFilterParams, type SavedListFilter } from '../../common/lists/applyFilterParams';
import { registerIncidentList, reopenTab } from '../../common/lists/incidentLists';
import { openIncident } from '../../common/lists/openIncident';
import { handleRowTaps } from '../../common/lists/tapHandlers';
import { chosenFields, keepChoice } from './chosenFields';
import './listFilters';
import './recommendations';
import './watchLists';

const lists = {
  ADMIN_INCIDENT_APP: { filters: 'adminIncidentFilter', page: 'adminIncidentPage' },
  ESCALATED_APP: { filters: 'adminEscalatedFilter', page: 'adminEscalatedPage' },
};

/** The row whose incident the user has opened. Its list returns to it if that is the next one to draw its rows. */
let left: { widgetId?: string; rowIndex?: number } = {};

for (const [widgetId, holders] of Object.entries(lists)) {
  registerIncidentList(widgetId, {
    ...holders,
    fields: () => chosenFields(widgetId),
    leave(rowIndex) {
      keepChoice();
      left = { widgetId, rowIndex };
    },
  });
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, ({ elem }: { elem: HTMLElement }) => {
    const { widgetId: leftId, rowIndex } = left;
    // Cleared before the comparison, so the note serves one drawing only. If the user left row 4
    // of ESCALATED_APP and ADMIN_INCIDENT_APP draws first, the row is forgotten and neither list
    // scrolls.
    left = {};
    if (leftId !== widgetId) return;
    elem.querySelector(`[data-grid-rowindex="${rowIndex}"]`)?.scrollIntoView({ block: 'center' });
  });
}

const openRow = (_rowIndex: number, record: object) => openIncident(record);
handleRowTaps('HELPDESK_INCIDENT_APP', openRow);
VWEH.registerHandler('ADMIN_APP', VWEC.INIT_APP, (container: { defaultActiveTab?: number }) => {
  // Without a tab to reopen, a row noted earlier must not make a list scroll.
  if (!reopenTab(container)) left = {};
});

/** Server scripts use this name for the lists of the product approval too, which have no such choices. */
function addListFields(
  filters: SavedListFilter[] | undefined,
  params: RequestParams,
  page?: number,
  widgetId?: string,
): RequestParams {
  const hasChoices = workspaceMetadata.getCurrentWorkspaceId() !== 'PRODUCT_APPROVAL_WS';
  // The caller's params are changed in place, and a chosen field replaces one of the same name.
  // Where hasChoices is false, Object.assign adds nothing.
  return applyFilterParams(
    filters,
    Object.assign(params, hasChoices && chosenFields(widgetId)),
    page,
  );
}

Object.assign(globalThis, { applyFilterParams: addListFields });
