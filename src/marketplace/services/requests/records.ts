import { isArray, isObject, isString } from '#core/values/kinds';
import type { Versioned } from '#core/values/recordVersions';
import { toPreferedDate } from '../../common/templateHelpers/dates';
import { stringToJson, ucFirst } from '../../common/values/texts';
import type { OrderResult } from '../../orders/requests/answers';

/** The period of one invoice, usually a month. */
export interface BillingCycle {
  billing_cycle_id: string | number;
  billing_cycle_number?: string | number;
  billing_cycle_start_date?: string;
  billing_cycle_end_date?: string;
  billing_frequency_value?: string | number;
  billing_frequency_unit?: string;
  billing_status?: string;
  wfStage?: string;
  wfStatus?: string;
  stageCaption?: string;
  statusCaption?: string;
}

/** The period whose log the parties agree on at once, usually a week. */
export interface AggregateCycle {
  aggregate_cycle_id: string | number;
  aggregate_frequency_value?: string | number;
  aggregate_frequency_unit?: string;
  aggregate_cycle_start_date?: string;
  aggregate_cycle_end_date?: string;
  wfStatus?: string;
}

/** The log of one slot of a service, usually a day. Both maps have the values by column id. */
export interface LogRow extends Versioned {
  service_log_id: string | number;
  start_date?: string;
  end_date?: string;
  slot_id?: string;
  seller_entered_data?: Record<string, unknown>;
  consignee_approved_data?: Record<string, unknown>;
}

/** Reads the records of a list, which are usually texts. One that can't be read is left out. */
export function recordsIn<Item>({ data }: OrderResult, caller: string): Item[] {
  const read = (record: unknown) => (isString(record) ? stringToJson(record, caller) : record);
  return (isArray(data) ? data : []).map(read).filter(isObject) as Item[];
}

const period = (start: unknown, end: unknown): string =>
  `(${toPreferedDate(start)} - ${toPreferedDate(end)})`;

export const billingCycleLabel = (cycle: BillingCycle): string =>
  `${ucFirst(cycle.billing_frequency_unit)} - ${cycle.billing_cycle_number ?? ''} ${period(
    cycle.billing_cycle_start_date,
    cycle.billing_cycle_end_date,
  )}`;

export const aggregateCycleLabel = (cycle: AggregateCycle): string =>
  `${cycle.aggregate_frequency_value ?? ''} ${ucFirst(cycle.aggregate_frequency_unit)} ${period(
    cycle.aggregate_cycle_start_date,
    cycle.aggregate_cycle_end_date,
  )}`;
