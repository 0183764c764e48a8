import { isRefusal } from '../../../common/requests/responseCode';
import type { OrderResult } from '../../../orders/requests/answers';
import { type BillingCycle, billingCycleLabel, recordsIn } from '../../requests/records';

interface ServiceNames {
  SELECTED_SERVICE_NAME?: string;
  SELECTED_CONSIGNEE_NAME?: string;
}

/** The view's metadata uses these fields for the cells of a row. */
const rowOf = (cycle: BillingCycle, names: ServiceNames) => ({
  ServiceName: names.SELECTED_SERVICE_NAME,
  consigneeName: names.SELECTED_CONSIGNEE_NAME,
  billingCycleId: cycle.billing_cycle_id,
  billingCycleName: billingCycleLabel(cycle),
  billingCycleStatus: cycle.billing_status,
  wfStage: cycle.wfStage,
  wfStatus: cycle.wfStatus,
  stageCaption: cycle.stageCaption,
  statusCaption: cycle.statusCaption,
});

/** Returns the billing cycles of an answer, with the list's row for each. A new service may have none. */
export function cycleRows(result: OrderResult, names: ServiceNames) {
  if (isRefusal(result)) {
    return { cycles: [], rows: [{ noData: true }] };
  }
  const cycles = recordsIn<BillingCycle>(result, 'GET_BILLING_CYCLES');
  return { cycles, rows: cycles.map((cycle) => rowOf(cycle, names)) };
}
