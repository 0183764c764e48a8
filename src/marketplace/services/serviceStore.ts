import { dataStore, type ScreenStore } from '../orders/record/screenStore';

/** What the screens of service contracts keep beside the chosen order. */
export interface ServiceStore extends ScreenStore {
  /** The state of the week that the log diary shows. */
  AggCycleActiveStatus?: string;
  /** Counts for each SLA clause the rows that apply it. */
  SLA?: Record<string, number>;
  /** The clauses that the contract knows, from the answer with the log rows. */
  sla_clauses?: { id: string | number; name: string }[];
  /** The unsaved changes of the log diary. */
  LOG_MODEL_DATA?: object;
}

export const serviceStore: ServiceStore = dataStore;
