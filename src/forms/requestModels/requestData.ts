import type { ModelData } from '../model/modelData';
import type { FetchAnswer, StoredRequest } from './answers';

export const isLive = ({ IS_LIVE_WIDGET }: { IS_LIVE_WIDGET?: unknown } = {}): boolean =>
  IS_LIVE_WIDGET === true || IS_LIVE_WIDGET === 'true';

/** Returns the fields with which the server identifies the request in a form. */
export const referenceOf = ({ MODEL_ID, REQ_MODELER_REF_NO, VERSION }: ModelData) => ({
  MODEL_ID,
  REFERENCE_NUMBER: REQ_MODELER_REF_NO,
  VERSION,
});

/** The workflow adds these to a form's data, besides the model's own fields. */
const controlFields = [
  'GET_STATE_ACTION',
  'REQ_MODELER_REF_NO',
  'REQ_MODELER_MAKER_DATE',
  'REQ_MODELER_MAKER_ID',
  'VERSION',
  'MODEL_ID',
  'REFERENCE_NUMBER',
  'state',
  'IS_LIVE_WIDGET',
  'BUSINESS_KEYS',
  'LIVE_MODE',
];

/**
 * With `isFull`, the result has the model's own fields under `MODEL_DATA`, separate from those of
 * the workflow.
 */
export function getRequestJson(data: ModelData, isFull?: boolean): ModelData {
  if (!isFull) return data;
  const { state, IS_LIVE_WIDGET, BUSINESS_KEYS, LIVE_MODE } = data;
  const own = Object.entries(data).filter(([name]) => !controlFields.includes(name));
  const MODEL_DATA = Object.fromEntries(own);
  return { ...referenceOf(data), state, IS_LIVE_WIDGET, BUSINESS_KEYS, LIVE_MODE, MODEL_DATA };
}

export function dataOfFetched(answer: FetchAnswer, { LIVE_MODE }: ModelData): ModelData {
  const { RECORDS: record = {}, BUSINESS_KEY, IS_LIVE_WIDGET } = answer;
  return {
    ...record.MODEL_DATA,
    REQ_MODELER_REF_NO: record.STATE_ID,
    REFERENCE_NUMBER: record.STATE_ID,
    BUSINESS_KEYS: BUSINESS_KEY,
    MODEL_ID: record.MODEL_DATA?.MODEL_ID || record.MODEL_ID,
    REQ_MODELER_MAKER_DATE: record.MAKER_DATE || record.MADE_ON,
    REQ_MODELER_MAKER_ID: record.MAKER_NAME,
    VERSION: record.VERSION,
    IS_LIVE_WIDGET,
    LIVE_MODE,
  };
}

/**
 * The answer contains only the model's own fields. The form still needs the identity of its record
 * to go back.
 */
export const dataOfPreconfirmed = (
  request: StoredRequest,
  { IS_LIVE_WIDGET, BUSINESS_KEYS, LIVE_MODE }: ModelData,
): ModelData => ({
  IS_LIVE_WIDGET,
  BUSINESS_KEYS,
  LIVE_MODE,
  ...(request.data ?? request.DATA),
  REQ_MODELER_REF_NO: request.referencenumber,
  REQ_MODELER_MAKER_DATE: request.makerdate,
  REQ_MODELER_MAKER_ID: request.makername,
  MODEL_ID: request.modelid,
  VERSION: request.version,
});
