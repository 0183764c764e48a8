/** The ids of the workspace's widgets. On a phone one container holds the last three of them. */
export const widgetIds = {
  backLink: 'INCIDENT_BREADCRUMBS_APP',
  list: 'INCIDENT_MASTER_APP',
  legend: 'INCIDENT_LEGEND_APP',
  phoneDetails: 'INCIDENT_MULTI_APP_MOB',
  details: 'INCIDENT_APP',
  thread: 'RESPONSES_APP',
  attachments: 'ADD_ATTACH_APP',
};
