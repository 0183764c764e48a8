/*
 * Registers the filters and page of three incident lists, and makes the two approval lists ask for
 * catalog incidents of either goods or services. The detail list gets no such fields here. Its
 * extra fields come from detailFields, which reads what the user has selected in the overview.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { type IncidentList, registerIncidentList, reopenTab } from '../common/lists/incidentLists';
import { detailFields, detailListId } from './overview';

const lists: Record<string, IncidentList> = {
  PRODUCT_APPROVAL_APP: { filters: 'adminApprovalAppFilter', page: 'adminApprovalAppPage' },
  PRODUCT_APPROVAL_SERVICE_APP: {
    filters: 'adminServiceApprovalAppFilter',
    page: 'adminServiceApprovalAppPage',
  },
  [detailListId]: {
    filters: 'productAdminAppFilter',
    page: 'productAdminAppPage',
    tabId: 1,
    fields: detailFields,
  },
};

const offeringTypes = { PRODUCT_APPROVAL_APP: 'goods', PRODUCT_APPROVAL_SERVICE_APP: 'services' };

for (const [widgetId, list] of Object.entries(lists)) registerIncidentList(widgetId, list);

for (const [widgetId, OFFERING_TYPE] of Object.entries(offeringTypes)) {
  VWEH.registerHandler(widgetId, VWEC.BEFORE_DATA_LOAD, (_id: string, params: RequestParams) => {
    // This changes the passed object in place, so values already there under these two names are
    // overwritten.
    Object.assign(params, { INCIDENT_FOR: 'CATALOG', OFFERING_TYPE });
  });
}

VWEH.registerHandler('PRE_CONTRACT_APP', VWEC.INIT_APP, reopenTab);
