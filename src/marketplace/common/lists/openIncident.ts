import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Opens the incident of a list's row. The address names the workspace and the tab to come back to. */
export function openIncident({ INCIDENT_ID }: { INCIDENT_ID?: unknown }, tabId?: number): void {
  if (isEmpty(INCIDENT_ID)) return;
  vq.HashManager?.setHash({
    WORKSPACE_ID: 'INCIDENT_WS',
    incdId: encodeURIComponent(String(INCIDENT_ID)),
    ...(tabId !== undefined && { tabId }),
    previousWorkspaceId: workspaceMetadata.getCurrentWorkspaceId(),
  });
}
