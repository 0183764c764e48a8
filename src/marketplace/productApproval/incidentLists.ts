import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { openIncident } from '../common/lists/openIncident';
import { restoreListState, type StateHolders, saveListState } from '../common/lists/savedListState';
import { detailFields, detailListId } from './overview';

/** The tab container writes the index of its tab on a child's app. */
type ListApp = Pick<WidgetApp, 'renderer'> & { POSITION?: number };

interface IncidentList extends StateHolders {
  /** A list that stands deeper inside a tab names that tab here. */
  tabId?: number;
  /** Returns the fields that each of its requests carries. */
  fields?(): RequestParams;
}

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

/** Opens the tab that the user has left, when a screen has brought them back. */
function reopenTab(container: { defaultActiveTab?: number }): void {
  const tabId = Number.parseInt(String(vq.HashManager?.getHashData()?.tabId), 10);
  if (!vq.zav.autoLoad || Number.isNaN(tabId)) return;
  container.defaultActiveTab = tabId;
  vq.zav.autoLoad = false;
}

for (const [widgetId, list] of Object.entries(lists)) {
  VWEH.registerHandler(
    widgetId,
    VWEC.ROW_CLICK,
    function (this: ListApp, _rowIndex: number, record: object) {
      saveListState(this.renderer, list);
      openIncident(record, list.tabId ?? this.POSITION);
    },
  );
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) =>
    restoreListState(Object.assign(params, list.fields?.()), list),
  );
}

for (const [widgetId, OFFERING_TYPE] of Object.entries(offeringTypes)) {
  VWEH.registerHandler(widgetId, VWEC.BEFORE_DATA_LOAD, (_id: string, params: RequestParams) => {
    Object.assign(params, { INCIDENT_FOR: 'CATALOG', OFFERING_TYPE });
  });
}

VWEH.registerHandler('PRE_CONTRACT_APP', VWEC.INIT_APP, reopenTab);
