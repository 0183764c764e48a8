/*
 * Answers the data loads of dashboard widgets from what `vq.zav` already holds. The call at the
 * end registers one source for each widget id as soon as the module is imported. A source reads
 * `vq.zav` only when its widget loads, so the data may arrive after the import, and a source that
 * returns undefined leaves the request to the server. The trend, transaction and category charts
 * answer with the same `dyChartProp`, so the order in which they load affects how they are drawn.
 */
import { vq } from '#core/root';
import { isArray, isObject } from '#core/values/kinds';
import {
  dyChartProp,
  navyColumns,
  plainColumns,
  slantedLabels,
  straightLabels,
  topTenByCount,
  topTenByValue,
} from './chartAttributes';
import { answerLocally, type LocalContent, type LocalSource } from './localAnswer';

/** With fewer categories than this, a chart gets narrow columns. */
const FEW_CATEGORIES = 5;

/**
 * A missing record gives undefined instead of an error, so the callers can test just the result.
 */
const memberOf = (record: unknown, name: string): unknown =>
  (record as Record<string, unknown> | undefined)?.[name];

/**
 * An empty list counts as missing, so the widget asks the server instead of showing nothing.
 */
const filled = (records: unknown, others: Omit<LocalContent, 'records'>) =>
  isArray(records) && records.length > 0 ? { records, ...others } : undefined;

/** A chart of the seller's dashboard writes the shared attributes only when it has records. */
const trend =
  (list: string, uniqueColumn: string, attributes: object): LocalSource =>
  () => {
    // The content refers to the shared record itself, so the attributes assigned on the next line
    // reach this answer too.
    const content = filled(vq.zav[list], { uniqueColumn, chartProperties: dyChartProp });
    if (content) Object.assign(dyChartProp, attributes);
    return content;
  };

/**
 * The attributes are copied, which keeps these charts out of the shared record and keeps later
 * changes to an answer away from the constants.
 */
const topTen =
  (list: string, attributes: object): LocalSource =>
  () =>
    filled(vq.zav[list], { uniqueColumn: 'category_name', chartProperties: { ...attributes } });

/**
 * The attributes are assigned while the argument is built, before `filled` looks at the list.
 * Unlike `trend`, this changes the shared record even when the list is empty or missing.
 */
const transactions =
  (list: string, attributes: object): LocalSource =>
  () =>
    filled(vq.zav[list], { chartProperties: Object.assign(dyChartProp, attributes) });

const categories =
  (list: string): LocalSource =>
  () => {
    const records = vq.zav[list];
    // Four categories or none set the space, five leave it as it is. Once set, it stays in the
    // shared record for the charts that are answered later.
    if (isArray(records) && records.length < FEW_CATEGORIES) dyChartProp.plotSpacePercent = 80;
    return transactions(list, plainColumns)();
  };

/**
 * The whole value becomes one record, even if it is a list itself.
 */
const summary = (record: unknown): LocalContent => ({
  records: [record],
  uniqueColumn: 'SELLER_ID',
  isSummary: true,
});

/**
 * Only the rating data decides whether the device can answer. The other two members are passed on
 * as they are, even if undefined.
 */
const sellerSummary: LocalSource = () => {
  const { vendorAssessmentCompleted, sellerRatingData, sellerReportingData } = vq.zav;
  if (!isObject(sellerRatingData)) return undefined;
  return summary({ vendorAssessmentCompleted, sellerRatingData, sellerReportingData });
};

/**
 * An empty list is an answer here, so a seller without bulletins causes no request. As a summary
 * it is counted as `1`, whatever its length.
 */
const bulletins =
  (list: string): LocalSource =>
  () => {
    const records = memberOf(vq.zav.bulletinmessage, list);
    return isArray(records) ? { records, isSummary: true } : undefined;
  };

const day = (DATE: string, ...texts: string[]) => ({
  DATE,
  EVENTS: texts.map((TEXT) => ({ TEXT, COLOR: '#32453' })),
});

const calendarDays = [
  day('01/08/2018', 'TEST EVENT 1', 'TEST EVENT 12'),
  day('01/11/2018', 'TEST EVENT 2'),
  day('01/12/2018', 'TEST EVENT 4'),
  day('01/03/2018', 'TEST EVENT 4'),
];

/**
 * The message is a single object, so it is wrapped in a list to serve as the only record.
 */
const showCauseReasons: LocalSource = () => {
  const message = memberOf(vq.zav.ackData, 'message');
  return message ? { records: [message], dataMerge: false } : undefined;
};

answerLocally({
  SELLER_APP: sellerSummary,
  // This tests for a list without asking for rows, so an empty trend is still answered.
  PROD_TRANSACTION_VQTPL_APP: () =>
    isArray(vq.zav.sysTxnsTrend) ? summary(vq.zav.sysTxnsTrend) : undefined,
  NOTIFICATION_APP: bulletins('DashboardNotification'),
  SELLER_NOTIFIY_APP: bulletins('latestAnnouncement'),
  CALENDAR_APP: () => ({ records: calendarDays, dataMerge: false, isBare: true }),

  LAST_SIX_MONTH_TREND__PROD_APP: trend('sysProd6MonthTrend', 'txn_date1', straightLabels),
  LAST_SIX_MONTH_TREND__SERVICE_APP: trend('sysServ6MonthTrend', 'txn_date1', straightLabels),
  LOCATION_WISE_TRANSACTIONS_PROD_APP: trend('sysProdLocationTrend', 'state_name', slantedLabels),
  LOCATION_WISE_TRANSACTIONS_SERVICE_APP: trend(
    'sysServLocationTrend',
    'state_name',
    slantedLabels,
  ),
  TOTAL_VAL_OF_ORDERS_APP: topTen('sysCatgTop10ValueTrend', topTenByValue),
  TOP_TEN_CATEGORY_WISE_VOLUME_APP: topTen('sysCatgTop10CountTrend', topTenByCount),

  NEW_CATEGORY_WISE_TRANS_SERVICE_APP: categories('categoryValue'),
  NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP: categories('categoryCount'),
  NEW_LOCATION_WISE_TRANS_SERVICE_APP: transactions('serviceCount', plainColumns),
  NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP: transactions('productCount', plainColumns),
  ORGANISATION_TYPE_TRANS_APP: transactions('monthlyOrderViewData', navyColumns),
  ORG_VOLUME_APP: transactions('monthlyOrderViewData', navyColumns),

  SCN_ACKNOWLEDGE_APP: showCauseReasons,
  SCN_DETAILS_APP: () => filled(vq.zav.ackSelection, { dataMerge: false }),
});
