import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { listValueIn } from '#core/store/listAnswer';
import { htmlDecode } from '#core/values/texts';
import { widgets } from '#workspace/widgets/widgets';

/** The field by which an overview counts incidents. */
interface Category {
  INCIDENT_STATUS?: string;
  REASON?: string;
}

declare global {
  interface VqZav {
    /** What the user has tapped in an overview. At most one of these two is set. */
    selectedIncidentsStatus?: string;
    selectedIncidentsReason?: string;
  }
}

export const detailListId = 'PRODUCT_ADMIN_DETAIL_APP';

const hiddenStatuses = ['RECOMMEND_ACTION', 'RESPONDED_TO_SCN', 'SCNSENT', 'TOOK_ACTION'];

function selection(): Category {
  const { selectedIncidentsStatus: INCIDENT_STATUS, selectedIncidentsReason: REASON } = vq.zav;
  if (INCIDENT_STATUS) return { INCIDENT_STATUS };
  return REASON ? { REASON } : {};
}

/** Returns the fields that the detail list sends for the selected incidents. */
export const detailFields = () => ({
  VIEW_TYPE: 'INCIDENT_DETAIL_VIEW',
  ACTION: 'SEARCH_RECORD',
  ...selection(),
});

let isJustSelected = false;

function select({ INCIDENT_STATUS, REASON }: Category): void {
  vq.zav.selectedIncidentsStatus = INCIDENT_STATUS;
  vq.zav.selectedIncidentsReason = REASON;
  isJustSelected = true;
  widgets.getWidget(detailListId)?.refresh();
}

/** Without a selection the list keeps the title of its metadata. */
function nameSelection(this: { elem?: HTMLElement }): void {
  // On a phone the list lies below both charts, where the user would not see it change.
  if (isJustSelected) this.elem?.scrollIntoView({ block: 'nearest' });
  isJustSelected = false;
  const { INCIDENT_STATUS, REASON } = selection();
  const list = widgets.getWidget(detailListId);
  if (INCIDENT_STATUS) list?.setTitle(`Incidents with the status ${INCIDENT_STATUS}`);
  if (REASON) list?.setTitle(`Incidents with the reason ${REASON}`);
}

function dropHiddenStatuses(_id: string, _params: unknown, _network: unknown, answer: unknown) {
  const value = listValueIn<Category>(answer);
  value.ALL_RECORDS &&= value.ALL_RECORDS.filter(
    ({ INCIDENT_STATUS = '' }) => !hiddenStatuses.includes(INCIDENT_STATUS),
  );
}

const selectBy = (field: keyof Category) => (_column: string, _value: unknown, record: Category) =>
  select({ [field]: htmlDecode(record[field]) });

const statusChartId = 'PRODUCT_ADMIN_STATUS_CHART_APP';
VWEH.registerHandler(statusChartId, VWEC.AFTER_DATA_LOAD, dropHiddenStatuses);
VWEH.registerHandler(statusChartId, VWEC.DRILL_DOWN, selectBy('INCIDENT_STATUS'));
VWEH.registerHandler('PRODUCT_ADMIN_REASONS_COUNT_APP', VWEC.DRILL_DOWN, selectBy('REASON'));
VWEH.registerHandler(detailListId, VWEC.AFTER_TEMPLATE_LOAD, nameSelection);
