import { vq } from '#core/root';
import { downloadDocument } from '../../common/documents/downloads';

declare global {
  interface VqZav {
    downloadURL: typeof downloadIncidentDocument;
  }
}

/** Opens a document that a party has added to an incident. */
function downloadIncidentDocument(incidentId: string, reference: string): void {
  const fields = { documentRef: reference, incidentId };
  downloadDocument(`/fulfilment/fds?${new URLSearchParams(fields)}`);
}

vq.zav.downloadURL = downloadIncidentDocument;
