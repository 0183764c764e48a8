/** The ids of the widgets on the officers' dashboard. */
export const widgetIds = {
  counters: 'DCEO_VIEW_VQTPL_APP',
  grid: 'DCEO_STATUS_GRID_VIEW_APP',
  chart: 'INCIDENT_STATUS_COUNT_CHART_APP',
  officers: 'DCEO_LISTING_GRID_VIEW_WGT',
  recommendations: 'INCIDENT_RECOMMENDATION_APP',
};
