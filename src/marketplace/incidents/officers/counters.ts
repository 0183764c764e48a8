import { ownText } from '../../common/values/ownText';

/** The counters of the template by their ids. Each one opens the incidents that it counts. */
export const counters: Readonly<Record<string, { status: string; title: string }>> = {
  ESCALATED_COUNT: { status: 'ESCALATED', title: 'Open Incidents' },
  ESCALATED_ZAV_COUNT: { status: 'ESCALATED_TO_ZAV', title: 'Escalated To ZAV Incidents' },
  RECOMMEND_ACTION_COUNT: { status: 'RECOMMEND_ACTION', title: 'Action Recommended Incidents' },
  TOOK_ACTION_COUNT: { status: 'TOOK_ACTION', title: 'Action Taken Incidents' },
  CLOSED_COUNT: { status: 'CLOSED', title: 'Closed Incidents' },
  REJECTED_COUNT: { status: 'REJECTED', title: 'Rejected Incidents' },
  SCNSENT_COUNT: { status: 'SCNSENT', title: 'SCN Sent Incidents' },
  INPROGRESS_COUNT: { status: 'DISCUSSION_INPROGRESS', title: 'Awaiting Response Incidents' },
  NOT_RESPONDED_TO_SCN: { status: 'NOT_RESPONDED_TO_SCN', title: 'Response Awaited to SCN' },
  RESPONDED_TO_SCN: { status: 'RESPONDED_TO_SCN', title: 'Responded to SCN' },
  NOT_RESPONDED_TO_SCN_AND_EXPIRED: {
    status: 'NOT_RESPONDED_TO_SCN_AND_EXPIRED',
    title: 'Not Responded To SCN And Expired Incidents',
  },
};

/** Returns the title for the incidents of a status, if a counter has been chosen. */
export function titleOfStatus(chosen?: string): string | undefined {
  const counter = Object.values(counters).find(({ status }) => status === chosen);
  return counter && ownText(counter.title);
}
