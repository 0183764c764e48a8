import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { openIncident } from './openIncident';
import { restoreListState, type StateHolders, saveListState } from './savedListState';
import { handleRowTaps } from './tapHandlers';

/** The tab container writes the index of its tab on a child's app. */
export type ListApp = Pick<WidgetApp, 'renderer'> & { POSITION?: number };

export interface IncidentList extends StateHolders {
  /** The tab of a list that is nested deeper inside a tab. */
  tabId?: number;
  /** Returns the fields that each of its requests has. */
  fields?(): RequestParams;
}

/**
 * Opens the incident of a row. When the user comes back, the list is as it was. A row without an incident saves no
 * state, or a filter that the user removes next would be sent once more.
 */
export function leaveForIncident(
  app: ListApp,
  list: IncidentList,
  record: { INCIDENT_ID?: unknown },
): void {
  if (isEmpty(record.INCIDENT_ID)) return;
  saveListState(app.renderer, list);
  openIncident(record, list.tabId ?? app.POSITION);
}

/** The first request after the user has come back includes the list's saved state. */
export function registerRequests(widgetId: string, list: IncidentList): void {
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) =>
    restoreListState(Object.assign(params, list.fields?.()), list),
  );
}

/** Each row of the list leads to its incident, and back to the same page and filters. */
export function registerIncidentList(widgetId: string, list: IncidentList): void {
  function openRow(this: ListApp, _rowIndex: number, record: object): void {
    leaveForIncident(this, list, record);
  }
  registerRequests(widgetId, list);
  handleRowTaps(widgetId, openRow);
}

/**
 * When a screen leads the user back, this opens the tab that they had left. `vq.zav.autoLoad` is the workspace to
 * which the screen leads, or true for any.
 */
export function reopenTab(container: { defaultActiveTab?: number }): void {
  const { autoLoad } = vq.zav;
  const { WORKSPACE_ID, tabId } = vq.HashManager?.getHashData() ?? {};
  const index = Number.parseInt(String(tabId), 10);
  const isBack = autoLoad === true || (autoLoad && autoLoad === WORKSPACE_ID);
  if (!isBack || Number.isNaN(index)) return;
  container.defaultActiveTab = index;
  vq.zav.autoLoad = false;
}
