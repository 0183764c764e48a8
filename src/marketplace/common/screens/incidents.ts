import { vq } from '#core/root';
import { getValueForKey } from '../session/settings';

declare global {
  interface VqZav {
    launchIncidentPage: typeof launchIncidentPage;
    launchIncidentById: typeof launchIncidentById;
  }
}

/** Only some bindings keep a list of their windows. */
interface Windows {
  getActiveModalWindow(): { hideModal(): void } | undefined;
}

function launch(configuration: object): void {
  const windows = vq.lib.modalmgr as Windows | undefined;
  windows?.getActiveModalWindow()?.hideModal();
  vq.launch?.(configuration);
}

function launchIncidentPage(): void {
  const hasOwnWindow = getValueForKey('IMSEPERATION') === 'Y';
  launch(
    hasOwnWindow
      ? { widgetId: 'SELLER_INCIDENT_WGT', width: '90%' }
      : { workspaceId: 'INCIDENT_WS' },
  );
}

/** The id travels in the address, from where the incidents' list takes it. */
const launchIncidentById = (incidentId: string): void =>
  launch({ workspaceId: `INCIDENT_WS&incdId=${encodeURIComponent(incidentId)}` });

Object.assign(vq.zav, { launchIncidentPage, launchIncidentById });
