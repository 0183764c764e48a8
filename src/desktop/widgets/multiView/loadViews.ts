import type { RequestParams } from '#core/server/requestConfig';
import { decode, encode } from '#core/values/encoding';
import { isObject, isString } from '#core/values/kinds';
import { loadRecord, type RecordRequest, type RecordSource } from '#metadata/cache/recordLoader';
import { canSaveViews } from '#metadata/cache/savedViews';
import { viewMetadataRequest } from '#workspace/widgets/requests';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Answer } from '../../toolkit/requests/request';
import { sendForRecord } from './sendForRecord';

/**
 * The arguments are true, what the server has answered, and the fields of the request. From the cache comes the text of
 * the record, or of an answer with it.
 */
type Handler = (isFromRequest: true, answer: unknown, request: object) => void;

/** A request for the views of a widget, or for one of them. */
export interface ViewsRequest {
  params: RequestParams & { WIDGET_ID?: string; VIEW_ID?: string };
  scope?: unknown;
  successhandler?: Handler;
  /** Runs after every failure, and when the server has no record. The user has already got a message. */
  failurehandler?: Handler;
}

export function defaultFields(): RequestParams {
  const { WIDGET_ID, ...fields } = viewMetadataRequest('').params ?? {};
  return fields;
}

const asksForAll = ({ INPUT_ACTION }: RequestParams): boolean =>
  INPUT_ACTION === 'INIT_HEADER_ACTION';

/** The cache has a single view as the text of a whole answer. */
function recordIn(found: unknown): unknown {
  const text = isObject(found) && found.responseText;
  return isString(text) ? decode(text).response?.value : found;
}

const hasView = (record: unknown): record is WidgetRecord =>
  isObject(record) && isObject(record.VIEW_MD);

/** Says whether the user can't save views. Without a list of tools that isn't known. */
function hasFixedViews(record: unknown): boolean {
  const { VIEW_MD } = record as WidgetRecord;
  return isString(VIEW_MD?.FLD_TOOLS_LIST) && !canSaveViews(VIEW_MD);
}

function sourceOf(fields: RequestParams): RecordSource<WidgetRecord> {
  const { WIDGET_ID, VIEW_ID } = fields;
  const isForAll = asksForAll(fields);
  return {
    type: isForAll ? 'WIDGET' : 'WIDGET_CUSTOM',
    id: isForAll ? String(WIDGET_ID) : `${WIDGET_ID}$${VIEW_ID}`,
    request: { params: fields },
    take: (answer) => answer.response?.value,
    isUsable: (found) => hasView(recordIn(found)),
    isStorable: (record) => isForAll && hasFixedViews(record),
    make: (found) => recordIn(found) as WidgetRecord,
    errors: {
      read: 'Error while fetching Multi Widget Metadata cached data',
      store: 'Error while storing Multi Widget Metadata  cache',
    },
  };
}

/** Loads the views, and passes the record to `keep` before the caller gets it. */
export function loadViews(
  { params, scope, successhandler, failurehandler }: ViewsRequest,
  keep: (record: WidgetRecord, widgetId: string, isForAll: boolean) => void,
): void {
  const fields = { ...defaultFields(), ...params };
  const isForAll = asksForAll(fields);
  let received: Answer | undefined;
  const send = (request: RecordRequest) =>
    sendForRecord(request, (answer) => {
      received = answer;
    });
  loadRecord(
    { ...sourceOf(fields), send },
    (record, origin) => {
      const isCached = origin === 'cache';
      // Callers get a copy of the record as a text, since they may change it.
      const cached = () =>
        isForAll ? encode(record) : { responseText: encode({ response: { value: record } }) };
      const answer = isCached ? cached() : received;
      keep(record, String(fields.WIDGET_ID), isForAll);
      successhandler?.call(scope, true, answer, isCached ? { ...fields } : { params: fields });
    },
    () => failurehandler?.call(scope, true, received, { params: fields }),
  );
}
