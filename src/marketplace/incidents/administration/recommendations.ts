import { registerIncidentList } from '../../common/lists/incidentLists';
import { dashboardChoice } from '../officers/dashboardChoice';
import { chosenFields, keepChoice } from './chosenFields';

/** On the officers' dashboard this list shows the recommendations that one officer still has to decide on. */
function recommendationFields() {
  const { officerId } = dashboardChoice();
  return officerId ? { DCEO_ID: officerId, STATUS_TYPE: 'RECOMMEND' } : chosenFields();
}

/** The members that keep the filters and the page while the administrator looks at an incident. */
export const recommendationState = { filters: 'adminRecommendFilter', page: 'adminRecommendPage' };

registerIncidentList('INCIDENT_RECOMMENDATION_APP', {
  ...recommendationState,
  fields: recommendationFields,
  leave: keepChoice,
});
