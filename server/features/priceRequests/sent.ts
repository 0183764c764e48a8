import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import { modelId, type PriceChange } from './priceChange';

/** The app sends this as `JSON_DATA`. Each action reads some of it. */
export interface Sent {
  MODEL_ID?: string;
  REFERENCE_NUMBER?: string;
  VERSION?: string;
  MODEL_DATA?: PriceChange;
  RECORD_DATA?: PriceChange;
  LIVE_MODE?: string;
  GET_STATE_ACTION?: boolean;
  APPROVAL_COMMENT?: string;
  REJECT_REASON?: string;
}

function parse(text = ''): Sent | null {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

export function readSent({ JSON_DATA }: Fields): Sent {
  const sent = parse(JSON_DATA);
  if (sent?.MODEL_ID !== modelId) throw new RequestFault('JSON_DATA names no known request model');
  return sent;
}
