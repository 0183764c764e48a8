/*
 * Assigns a step to each request that answers, handles or ends an incident. `onIncident` wraps the
 * step: it checks the user's rights, runs the step on a copy, and takes the result over only if
 * nothing refuses it. The rules beside a step widen who may take it or when. Without them it is
 * for administrators, and only on an incident that is not settled.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { addReason } from '../../notices/state';
import type { Incident } from '../incident';
import {
  escalateOrRecommend,
  notify,
  reassign,
  reject,
  sendNotice,
} from '../steps/byAdministrators';
import { close, respond } from '../steps/byParties';
import { actAgainstSeller, changeBuyerEntry, changeSellerEntry } from '../steps/watchList';
import { onIncident } from './request';

/** Gives the seller a notice to acknowledge at the next start. */
function handOver({ RAISED_AGAINST_ROLE, SELLER_ORG_ID, notice }: Incident, context: Context) {
  // This runs after the step's result is in the incident, so `notice` is already up to date. A
  // buyer gets nothing here.
  if (RAISED_AGAINST_ROLE !== 'SELLER' || !notice) return;
  addReason(context, SELLER_ORG_ID, notice.subject, notice.message);
}

/** The steps that answer, handle and end an incident. */
export const settling: Record<string, Action> = {
  'RESPOND_INCIDENT / INCIDENT_EDIT': onIncident(respond, { isForParties: true, isAnswer: true }),
  'ESCALATE_INCIDENT / INCIDENT_EDIT': onIncident(escalateOrRecommend, { isForParties: true }),
  'CLOSE_INCIDENT / INCIDENT_EDIT': onIncident(close, { isForParties: true }),
  'REJECT_INCIDENT / INCIDENT_ADMIN_EDIT': onIncident(reject),
  'SEND_NOTIFICATION / INCIDENT_ADMIN_EDIT': onIncident(notify),
  'REASSIGN_INCIDENT / INCIDENT_REASSIGN_ACTION': onIncident(reassign),
  'SEND_SCN / INCIDENT_SCN': onIncident(sendNotice, { follow: handOver }),
  'AGAINST_SELLER / INCIDENT_TAKE_ACTION': onIncident(actAgainstSeller),
  'TAKE_ACTION / INCIDENT_TAKE_ACTION': onIncident(changeSellerEntry, { isOfEntry: true }),
  'AGAINST_BUYER / INCIDENT_TAKE_ACTION': onIncident(changeBuyerEntry, { isOfEntry: true }),
};
