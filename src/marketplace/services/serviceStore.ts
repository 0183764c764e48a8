import { dataStore, type ScreenStore } from '../orders/record/screenStore';
import type { GridModel } from './grid/recording';
import type { AggregateCycle, BillingCycle, LogRow } from './requests/records';

/** What the screens of service contracts keep beside the chosen order. */
export interface ServiceStore extends ScreenStore {
  /** The log rows that the diary shows. */
  LOG_CYCLES_DATA?: LogRow[];
  /** The unsaved changes of the log diary. */
  LOG_MODEL_DATA?: GridModel;
  /** The weeks of the chosen month, by id. */
  aggregateCycles?: Record<string, AggregateCycle>;
  /** The id and the state of the week that the log diary shows. Both are "" without one. */
  AggCycleActive?: string;
  AggCycleActiveStatus?: string;
  /** Counts for each SLA clause the rows that apply it. */
  SLA?: Record<string, number>;
  /** The clauses that the contract knows, from the answer with the log rows. */
  sla_clauses?: { id: string | number; name: string }[];
  /** Is markup with character references. */
  sla_document?: string;
  sla_total_amount?: string | number;
  crac_deduction_total_amount?: string | number;
  /** The unsaved changes of the units. */
  CONSUMABLE_MODEL_DATA?: GridModel;
  /** Counts the rows that were added to the units since they were drawn. */
  pk_id?: number;
  /** The stage of the units: "WaitingForConsigneeReview" while the consignee has to decide. */
  logCycleWfStage?: string;
  /** The months of the last list, and the one that is being invoiced. */
  billingCycles?: BillingCycle[];
  billingCycleId?: string;
  billingCycleName?: string;
  billingCycleSubTotal?: string | number;
  /** Names the service of that month, as requests do. */
  billedService?: object;
}

export const serviceStore = dataStore as ServiceStore;
