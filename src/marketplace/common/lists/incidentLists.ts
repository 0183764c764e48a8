import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty, isObject } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { openIncident } from './openIncident';
import { restoreListState, type StateHolders, saveListState } from './savedListState';
import { handleRowTaps } from './tapHandlers';

declare global {
  /** Set by scripts of the server. */
  var autoLoad: unknown;
}

/** The tab container writes the index of its tab on a child's app. */
export type IncidentListApp = Pick<WidgetApp, 'renderer'> & { POSITION?: number };

export interface IncidentList extends StateHolders {
  /** The tab of a list that is nested deeper inside a tab. */
  tabId?: number;
  /** Returns the fields that each of its requests has. */
  fields?(): RequestParams;
  /**
   * Runs when the user leaves the list for an incident, to keep what else belongs to it. The watch lists, which hear of
   * cells, don't tell the row.
   */
  leave?(rowIndex?: number): void;
}

/** Identifies the step to which the back key returns. An older browser doesn't tell. */
const currentStep = (): string | undefined => ownGlobal('navigation')?.currentEntry?.key;

/** The step and the tab from which the user has opened an incident, until the tab is open again. */
let left: { step?: string; tabId?: number } = {};

/**
 * Opens the incident of a row. When the user comes back, the list is as it was. A row without an incident saves no
 * state, or a filter that the user removes next would be sent once more.
 */
export function leaveForIncident(
  app: IncidentListApp,
  list: IncidentList,
  record: { INCIDENT_ID?: unknown },
  rowIndex?: number,
): void {
  if (isEmpty(record.INCIDENT_ID)) return;
  saveListState(app.renderer, list);
  list.leave?.(rowIndex);
  left = { step: currentStep(), tabId: list.tabId ?? app.POSITION };
  openIncident(record, left.tabId);
}

/** The first request after the user has come back includes the list's saved state. */
export function registerRequests(widgetId: string, list: IncidentList): void {
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) =>
    restoreListState(Object.assign(params, list.fields?.()), list),
  );
}

/** Each row of the list leads to its incident, and back to the same page and filters. */
export function registerIncidentList(widgetId: string, list: IncidentList): void {
  function openRow(this: IncidentListApp, rowIndex: number, record: object): void {
    leaveForIncident(this, list, record, rowIndex);
  }
  registerRequests(widgetId, list);
  handleRowTaps(widgetId, openRow);
}

/** Returns the tab that the user had left, if a screen or the back key now leads there again. */
function awaitedTab(): unknown {
  const autoLoad = vq.zav.autoLoad || ownGlobal('autoLoad');
  const { WORKSPACE_ID, tabId } = vq.HashManager?.getHashData() ?? {};
  if (isObject(autoLoad) ? autoLoad.WORKSPACE_ID === WORKSPACE_ID : autoLoad) return tabId;
  return left.step && left.step === currentStep() ? left.tabId : undefined;
}

/**
 * Opens the tab to which the user returns from an incident. A screen that leads back sets `vq.zav.autoLoad` to an
 * object that names the workspace. A server's script sets that flag or the global one, to any value that counts as true.
 * Returns false if the user comes from elsewhere. An older browser can't rule out that they return.
 */
export function reopenTab(container: { defaultActiveTab?: number }): boolean {
  const index = Number.parseInt(String(awaitedTab()), 10);
  if (Number.isNaN(index)) return currentStep() === undefined;
  container.defaultActiveTab = index;
  vq.zav.autoLoad = false;
  globalThis.autoLoad = false;
  left = {};
  return true;
}
