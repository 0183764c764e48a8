import { registerIncidentList } from '../../common/lists/incidentLists';
import { dashboardChoice } from '../officers/dashboardChoice';
import { chosenFields } from './chosenFields';

/** On the officers' dashboard this list shows what one officer still has to decide on. */
function recommendationFields() {
  const { officerId } = dashboardChoice();
  return officerId ? { DCEO_ID: officerId, STATUS_TYPE: 'RECOMMEND' } : chosenFields();
}

registerIncidentList('INCIDENT_RECOMMENDATION_APP', {
  filters: 'adminRecommendFilter',
  page: 'adminRecommendPage',
  fields: recommendationFields,
});
