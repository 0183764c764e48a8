/*
 * Reads the JSON that comes with a price request action, and stops the action if it is meant for
 * another request model. Nothing else is checked, so each step must cope with fields that are
 * absent.
 */
import { objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import { modelId, type PriceChange } from './priceChange';

/** The content of `JSON_DATA`. Each action reads some of it. */
export interface Sent {
  MODEL_ID?: string;
  REFERENCE_NUMBER?: string;
  /**
   * For a stored request this is the request's own version. For a new one it is the version of the
   * published price that the user opened.
   */
  VERSION?: string;
  MODEL_DATA?: PriceChange;
  RECORD_DATA?: PriceChange;
  LIVE_MODE?: string;
  GET_STATE_ACTION?: boolean;
  APPROVAL_COMMENT?: string;
  REJECT_REASON?: string;
}

export function readSent(fields: Fields): Sent {
  const sent = objectInField<Sent>(fields, 'JSON_DATA');
  if (sent.MODEL_ID !== modelId) throw new RequestFault(`Unknown request model "${sent.MODEL_ID}"`);
  return sent;
}
