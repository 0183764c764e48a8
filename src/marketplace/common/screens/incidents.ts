/*
 * Opens the incidents for callers of `vq.zav`. Both ways in go through one launch step, which
 * first closes the active window, if there is one.
 */
import { vq } from '#core/root';
import { getValueForKey } from '../session/settings';
import { closeActiveWindow } from './activeWindow';

declare global {
  interface VqZav {
    launchIncidentPage: typeof launchIncidentPage;
    launchIncidentById: typeof launchIncidentById;
  }
}

function launch(configuration: object): void {
  closeActiveWindow();
  vq.launch?.(configuration);
}

function launchIncidentPage(): void {
  // Read at each call, because the settings come with the app details, which may arrive after this
  // file has run.
  const hasOwnWindow = getValueForKey('IMSEPERATION') === 'Y';
  launch(
    hasOwnWindow
      ? { widgetId: 'SELLER_INCIDENT_WGT', width: '90%' }
      : { workspaceId: 'INCIDENT_WS' },
  );
}

/** The incidents' list reads the id from the address. */
const launchIncidentById = (incidentId: string): void =>
  launch({ workspaceId: `INCIDENT_WS&incdId=${encodeURIComponent(incidentId)}` });

Object.assign(vq.zav, { launchIncidentPage, launchIncidentById });
