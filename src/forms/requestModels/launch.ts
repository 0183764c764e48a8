import type { EnquiryWidgetHandler } from './queues/enquiryWidgetHandler';
import type { QueueTotals } from './queues/queueTotals';

/** Says which request a launch is about, and where its form is to stand. */
export interface LaunchConfig {
  REFERENCE_NUMBER?: unknown;
  VERSION?: unknown;
  WIDGET_ID?: string;
  /** True or "true" makes it a request about a record of the list `WIDGET_ID`. */
  IS_LIVE_WIDGET?: boolean | string;
  RECORD_DATA?: object;
  LIVE_MODE?: 'EDIT' | 'DELETE';
  /** "APP" shows the form in place of the content of `WIDGET_ID`. */
  RENDER_TYPE?: string;
}

/** "INIT" begins a request, "VIEW" opens one and "DELETE" deletes one. Other modes do nothing. */
export type Launch = (modelId: string, mode?: string, config?: LaunchConfig) => void;

declare global {
  /** Every view base has these members. The rest comes with the key "FORM_CONTAINER". */
  interface VqModeler {
    launch: Launch;
    enquiryWidgetHandler: EnquiryWidgetHandler;
    rmQueueTotals: QueueTotals;
  }
  interface VqRoot {
    modeler: VqModeler;
  }
}
