/*
 * Keeps a short list of alerts for each user and answers the page's requests about them. Reading
 * the list and counting the unread ones use the same stored objects, so a change made by one
 * action shows in the next answer.
 */
import type { Action } from '../../core/feature';
import { perUser } from '../../core/state';
import { listAnswer } from '../../core/transport/envelopes';

interface Alert {
  text: string;
  isRead: boolean;
}

/**
 * The list comes from a function, so that each user gets fresh objects and marking them doesn't
 * touch another user's.
 */
const alertsOf = perUser<Alert[]>(() => [
  { text: 'The buyer of an order asks for an earlier delivery.', isRead: false },
  { text: 'A payment has reached your bank.', isRead: false },
]);

const asRecord = ({ text, isRead }: Alert) => ({ ALERT_TEXT: text, IS_READ: isRead ? 'Y' : 'N' });

/** No alert is urgent enough to pop up, and no new ones arrive. */
export const alertActions: Record<string, Action> = {
  'GET_UNREAD_ALERT_COUNT / ALERTSUMMARY_LIST_VIEW': (_, context) => ({
    value: [{ NUM_ALERTS: String(alertsOf(context).filter(({ isRead }) => !isRead).length) }],
  }),
  'UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION / ALERTSUMMARY_LIST_VIEW': () => listAnswer([], 0),
  'CHECK_FOR_NEW_ALERTS_ACTION / ALERTSUMMARY_LIST_VIEW': () => ({
    response: { value: { ALL_RECORDS: { IS_NEW_ALERTS_PRESENT: 'false' } } },
  }),
  'REFRESH_WIDGET_ACTION / ALERTSUMMARY_LIST_VIEW'(_, context) {
    const alerts = alertsOf(context);
    // Alerts that are read stay in the list, with "Y" as their flag.
    return listAnswer(alerts.map(asRecord), alerts.length);
  },
  'MARK_ALERTS_READ / DESK'(_, context) {
    // Changes the stored alerts themselves, so the count of unread ones falls from "2" to "0".
    for (const alert of alertsOf(context)) alert.isRead = true;
    return { STATUS: 'SUCCESS' };
  },
};
