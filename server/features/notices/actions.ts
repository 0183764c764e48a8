/*
 * Answers a seller's two requests about show-cause notices: listing the open reasons and
 * acknowledging some of them. Both go through onlyFor and ownOrganisation and then work on the
 * notices in state, so a reason acknowledged here is missing from the next listing.
 */
import type { Action } from '../../core/feature';
import { onlyFor, ownOrganisation } from '../../core/sessions/roles';
import { listInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { noticesTo, openReasons } from './state';

const success = (data: object) => ({ responseCode: 'success', message: { data } });

export const listReasons: Action = onlyFor(['seller'], ({ sellerOrgId }: Fields, context) =>
  success({ showCauseReasons: openReasons(context, ownOrganisation(context, sellerOrgId)) }),
);

/** Acknowledges all named reasons, or none if one of them doesn't belong to the seller. */
export const acknowledge: Action = onlyFor(['seller'], (fields: Fields, context) => {
  const ids = listInField<unknown>(fields, 'JSON_DATA', 'response_id');
  const named = noticesTo(context, ownOrganisation(context, fields.org_id)).filter(({ reason }) =>
    ids.includes(reason.response_id),
  );
  // The Set counts a repeated id once: [501, 501] passes with one notice, while [501, 999] finds
  // one of two and is refused before anything is marked.
  if (named.length === 0 || named.length < new Set(ids).size) {
    return { responseCode: 'failure', message: 'There is no such notice.' };
  }
  for (const notice of named) notice.isAcknowledged = true;
  return success({ scnAckFlagData: ids.map((responseId) => ({ responseId })) });
});
