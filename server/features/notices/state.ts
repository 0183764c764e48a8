/*
 * Keeps the show-cause notices of each server in memory. A notice ties a reason to one
 * organisation and remembers whether it has been acknowledged. New reasons are appended to the
 * same list, and the open ones are worked out from it at each call, so nothing else has to be
 * updated when the flag changes.
 */
import type { Marketplace } from '../../core/marketplace';
import { perServer } from '../../core/state';

/** One reason of a show-cause notice, as the app gets it. */
export interface Reason {
  response_id: number;
  short_message: string;
  /** May contain markup. */
  detailed_message: string;
}

interface Notice {
  orgId: string;
  reason: Reason;
  isAcknowledged: boolean;
}

const sampleReasons: Reason[] = [
  {
    response_id: 501,
    short_message: 'An offer shows a quality mark without a licence.',
    detailed_message:
      '<p>One of your offers shows a quality mark for which you hold no licence.</p>' +
      '<p>Send a copy of the licence, or remove the mark, <b>within seven days</b>.</p>',
  },
  {
    response_id: 502,
    short_message: 'An offer is priced above the printed retail price.',
    detailed_message:
      '<p>A buyer has reported that one of your offers costs more than the retail price on its pack.</p>' +
      '<p>Explain the difference, or correct the price, <b>within ten days</b>. Otherwise the offer will be taken out of the catalogue.</p>',
  },
];

/**
 * Each server gets its own notice objects with their own flags, but the reason objects are shared
 * between servers and must not be changed.
 */
const allNotices = perServer((): Notice[] =>
  sampleReasons.map((reason) => ({ orgId: 'ORG-2', reason, isAcknowledged: false })),
);

/** Gives a seller a reason to acknowledge at the next start. */
export function addReason(marketplace: Marketplace, orgId: string, subject: string, text: string) {
  const notices = allNotices(marketplace);
  // Ids are unique across all sellers, since the highest one counts: after 501 and 502 comes 503.
  // The samples keep the list from being empty, for which Math.max would give -Infinity.
  const response_id = Math.max(...notices.map(({ reason }) => reason.response_id)) + 1;
  const reason = { response_id, short_message: subject, detailed_message: text };
  notices.push({ orgId, reason, isAcknowledged: false });
}

/**
 * Includes acknowledged notices. The filter returns the stored objects themselves, which is how
 * the acknowledge action can set their flags.
 */
export const noticesTo = (marketplace: Marketplace, orgId: string): Notice[] =>
  allNotices(marketplace).filter((notice) => notice.orgId === orgId);

/** Returns the reasons that a seller has not acknowledged yet. */
export const openReasons = (marketplace: Marketplace, orgId: string): Reason[] =>
  noticesTo(marketplace, orgId)
    .filter(({ isAcknowledged }) => !isAcknowledged)
    .map(({ reason }) => reason);
