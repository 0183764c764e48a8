import { deviceTime } from '#core/dates/deviceTime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';

/** The answer that a widget gets in place of the server's. */
export interface LocalContent {
  records: unknown[];
  /** The key field of the records. */
  uniqueColumn?: string;
  /** The default is true. */
  dataMerge?: boolean;
  /** The attributes with which a chart is drawn. */
  chartProperties?: object;
  /** A summary counts as one record, however many records it consists of. */
  isSummary?: boolean;
  /** The total, if a record stands for more than one thing. */
  total?: number;
  /** True leaves out the counts and the additional data. */
  isBare?: boolean;
}

/** Returns undefined when the device lacks the records, so that the widget asks the server. */
export type LocalSource = () => LocalContent | undefined;

/** Builds an answer that looks like the server's and cancels the request. */
export function localAnswer(content: LocalContent) {
  const { records, uniqueColumn, dataMerge = true, chartProperties, isSummary, isBare } = content;
  const now = deviceTime();
  const count = content.total ?? (isSummary ? '1' : records.length);
  const additionalData = {
    TOTAL_NUM_RECORDS: count,
    LAST_UPDATED_DT_TM: now,
    JSON_DATA: {},
    ...(isSummary && { ENCODE_RESPONSE_IND: 'true' }),
    ...(chartProperties && { chartProperties, CHART_ADDITIONAL_PROPERTIES: {} }),
  };
  const value = {
    ALL_RECORDS: records,
    ...(!isBare && { TOTAL_COUNT: count, ADDITIONAL_DATA: additionalData }),
  };
  return {
    HEADER_VALUE: { TXN_PROCESS_DATE_TIME: now },
    response: { value, uniqueColumn, cancelLoad: true, dataMerge },
  };
}

/** Answers every data load of these widgets from their sources, by widget id. */
export function answerLocally(sources: Record<string, LocalSource>): void {
  for (const [widgetId, source] of Object.entries(sources)) {
    VWEH.registerHandler(
      widgetId,
      VWEC.BEFORE_DATA_LOAD,
      (_id: string, _params: unknown, _network: unknown, answer: (local: object) => void) => {
        const content = source();
        if (content) answer(localAnswer(content));
      },
    );
  }
}
