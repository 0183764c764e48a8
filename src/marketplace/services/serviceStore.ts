import { dataStore, type ScreenStore } from '../orders/record/screenStore';
import type { GridModel } from './grid/recording';
import type { AggregateCycle, BillingCycle, LogRow } from './requests/records';

/** The data that the screens of service contracts share, in addition to the chosen order. */
export interface ServiceStore extends ScreenStore {
  /** The log rows that the diary shows. */
  LOG_CYCLES_DATA?: LogRow[];
  /** Some rows of the week could not be loaded, so nobody can submit it. */
  lacksRows?: boolean;
  /** The unsaved changes of the log diary. */
  LOG_MODEL_DATA?: GridModel;
  /** The weeks of the chosen month, by id. */
  aggregateCycles?: Record<string, AggregateCycle>;
  /** The id and the state of the week that the log diary shows. Both are empty texts without a week. */
  AggCycleActive?: string;
  AggCycleActiveStatus?: string;
  /** The number of rows that apply each SLA clause. */
  SLA?: Record<string, number>;
  /** The clauses of the contract, which come with the log rows. */
  sla_clauses?: { id: string | number; name: string }[];
  /** Markup with character references. */
  sla_document?: string;
  sla_total_amount?: string | number;
  crac_deduction_total_amount?: string | number;
  /** The unsaved changes of the units. */
  CONSUMABLE_MODEL_DATA?: GridModel;
  /** The number of rows that were added to the units since they were drawn. */
  pk_id?: number;
  /** The stage of the units. With "WaitingForConsigneeReview" the consignee has to decide. */
  logCycleWfStage?: string;
  /** The months of the last list, and the one that is being invoiced. */
  billingCycles?: BillingCycle[];
  billingCycleId?: string;
  billingCycleName?: string;
  billingCycleSubTotal?: string | number;
  /** The service of that month, with the fields that requests have. */
  billedService?: object;
}

export const serviceStore = dataStore as ServiceStore;
