import type { IncidentRecord } from '../../incidentRecord';

/** Returns the template for the subject of an incident. */
export function detailsTemplate({ INCIDENT_FOR = '', OFFERING_TYPE, noData }: IncidentRecord) {
  if (noData || !['PRODUCT', 'CATALOG'].includes(INCIDENT_FOR))
    return 'incident_full_details.vqtpl';
  return OFFERING_TYPE === 'services'
    ? 'service_incident_full_details.vqtpl'
    : 'product_incident_full_details.vqtpl';
}
