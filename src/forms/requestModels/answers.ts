import type { ModelData } from '../model/modelData';
import type { StateTable } from './stateActions';

/** The server's answer to a request for a state table, a stored request or a live record. */
export interface FetchAnswer {
  STATUS?: string;
  MODEL_ID?: string;
  STATES?: { states_actions?: StateTable };
  RECORDS?: {
    MODEL_DATA?: ModelData;
    /** The reference number. */
    STATE_ID?: string;
    MODEL_ID?: string;
    MAKER_DATE?: string;
    MADE_ON?: string;
    MAKER_NAME?: string;
    VERSION?: string;
    STATUS?: string;
  };
  BUSINESS_KEY?: string;
  IS_LIVE_WIDGET?: boolean | string;
}

/** The state of a request after an action. */
export interface StoredRequest {
  action?: string;
  data?: ModelData;
  DATA?: ModelData;
  referencenumber?: string;
  makerdate?: string;
  makername?: string;
  modelid?: string;
  version?: string;
  status?: string;
}

export interface ActionAnswer {
  status?: string;
  request?: StoredRequest;
  errors?: { message: string; field?: string }[];
  /** The application's template for the result. */
  template?: string;
}
