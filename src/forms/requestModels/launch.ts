import type { EnquiryWidgetHandler } from './queues/enquiryWidgetHandler';
import type { QueueTotals } from './queues/queueTotals';

/** The request to which a launch refers, and where its form opens. */
export interface LaunchConfig {
  REFERENCE_NUMBER?: unknown;
  VERSION?: unknown;
  WIDGET_ID?: string;
  /** With true or "true", it is a request about a record of the list `WIDGET_ID`. */
  IS_LIVE_WIDGET?: boolean | string;
  RECORD_DATA?: object;
  LIVE_MODE?: 'EDIT' | 'DELETE';
  /** With "APP", the form replaces the content of `WIDGET_ID`. */
  RENDER_TYPE?: string;
}

/**
 * "INIT" starts a request, "VIEW" opens one and "DELETE" deletes one. Other modes have no effect.
 */
export type Launch = (modelId: string, mode?: string, config?: LaunchConfig) => void;

declare global {
  /** Every view base has these members. The others are loaded with the key "FORM_CONTAINER". */
  interface VqModeler {
    launch: Launch;
    enquiryWidgetHandler: EnquiryWidgetHandler;
    rmQueueTotals: QueueTotals;
  }
  interface VqRoot {
    modeler: VqModeler;
  }
}
