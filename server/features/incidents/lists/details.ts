/*
 * Builds the flat record behind an incident's details view. The list row from incidentRow is the
 * base, and contacts, times, notice and version fields are laid over it. Contacts are looked up by
 * department or organisation id, while the context supplies the clock and the user's settings,
 * role and name. Without a notice or a later step, the matching fields hold empty texts.
 */
import type { Context } from '../../../core/marketplace';
import { inUserFormat } from '../../../core/startUp/formats';
import type { Incident } from '../incident';
import { buyerContact, sellerContact } from '../records/contacts';
import { daysBetween, escalationDay, isLongOpen, timeText } from '../records/times';
import { roleOf } from '../state';
import { noticeVersion } from '../steps/byParties';
import { stateVersion } from '../steps/stateVersion';
import { incidentRow } from './rows';

/** Returns an incident with all fields that its details show to this user. */
export function incidentDetails(incident: Incident, context: Context) {
  const { INCIDENT_STATUS, MAKER_ROLE, CREATED_BY, CREATED_AT, notice, thread } = incident;
  // One reading of the clock serves both ESCALATE_IND and NO_OF_DAYS, so they refer to the same
  // moment.
  const now = context.now();
  const buyer = buyerContact(incident.BUYER_DEPARTMENT);
  const seller = sellerContact(incident.SELLER_ORG_ID);
  const reporter = sellerContact(incident.MAKER_ORG_ID);
  const isBySeller = MAKER_ROLE === 'SELLER';
  // A thread with a single step counts as unmodified, and both LAST_MODIFIED fields stay empty.
  // With two steps, the second supplies them.
  const last = thread.length > 1 ? thread.at(-1) : undefined;
  const shownTime = (time: string) => inUserFormat(timeText(time), context.settings);
  // The row must be spread first, because its INCIDENT_DATE from dayText is replaced here by a
  // time in the user's format. incidentRow drops INCIDENT_DETAILS, so it is added again below.
  return {
    ...incidentRow(incident),
    STATUS_FIND_COLOR: INCIDENT_STATUS === 'Pending' ? 'pending' : INCIDENT_STATUS,
    ESCALATE_IND: String(isLongOpen(incident, now)),
    ESCALATE_ALLOW_DATE: inUserFormat(escalationDay(incident), context.settings),
    USER_TYPE: roleOf(context),
    INCIDENT_DATE: shownTime(CREATED_AT),
    NO_OF_DAYS: String(daysBetween(CREATED_AT, now)),
    LAST_MODIFIED_BY: last?.by ?? '',
    LAST_MODIFIED_DATE: last ? shownTime(last.at) : '',
    SCN: notice ? 'Yes' : 'No',
    SCN_SUBJECT: notice?.subject ?? '',
    SCN_MESSAGE: notice?.message ?? '',
    ...noticeVersion(incident),
    ...stateVersion(incident, context.user.name),
    RECOMMENDED_DATA: incident.recommendations.map(({ at }) => ({
      RECOMMANDATION_TYPE: 'RECOMMENDED ACTION',
      RECOMMANDED_DATE: shownTime(at),
    })),
    MINISTRY_NAME: buyer.ministry,
    DEPARTMENT_NAME: incident.BUYER_DEPARTMENT,
    ORGANIZATION_NAME: buyer.organisation,
    OFFICE_ZONE_NAME: buyer.office,
    BUYER_EMAILID: buyer.email,
    BUYER_MOBILENUMBER: buyer.mobile,
    BUYER_QEV_USER_ID: MAKER_ROLE === 'BUYER' ? CREATED_BY : '',
    SELLER_ORGANIZATIONNAME: incident.SELLER_NAME,
    SELLER_EMAILID: seller.email,
    SELLER_MOBILENUMBER: seller.mobile,
    PRE_REP_SELLER_QEV_ID: isBySeller ? CREATED_BY : '',
    PRE_REP_SELLER_ORGANIZATIONNAME: isBySeller ? incident.MAKER_ORG_NAME : '',
    PRE_REP_SELLER_EMAILID: isBySeller ? reporter.email : '',
    PRE_REP_SELLER_MOBILENUMBER: isBySeller ? reporter.mobile : '',
    INCIDENT_DETAILS: incident.INCIDENT_DETAILS,
    PRODUCT_DETAILS: incident.PRODUCT_DETAILS,
  };
}
