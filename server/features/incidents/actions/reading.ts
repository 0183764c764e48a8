/*
 * Serves what an administrator or a party reads before a step on an incident: its details, and for
 * administrators a draft of the notice and the mail to the accused. Both actions get the incident
 * from `askedIncident`, which throws if it finds none for the user, so neither goes on without
 * one. The draft also counts the stored incidents against the same party. Nothing here changes an
 * incident.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { onlyFor } from '../../../core/sessions/roles';
import { html } from '../../../core/transport/page';
import type { Fields } from '../../../core/transport/request';
import { ordersOf } from '../../orders/state';
import type { Incident, Severity } from '../incident';
import { incidentDetails } from '../lists/details';
import { buyerContact, partyName, sellerContact } from '../records/contacts';
import { incidentsOf } from '../state';
import { askedIncident } from './request';

const incidentView: Action = (fields, context) => ({
  responseCode: 'SUCCESS',
  INCIDENT_DATA: [incidentDetails(askedIncident(fields, context), context)],
});

/**
 * The type demands a text for each severity, so a new severity does not compile until it has one
 * here.
 */
const courses: Record<Severity, string> = {
  MILD: 'Advise the party',
  SERIOUS: 'Send a show-cause notice',
  SEVERE: 'Send a show-cause notice, and put the party on the watch list',
};

/** The app decodes the character references in a notice's text. */
const asReferences = (text: string) => html`${text}`.text;

/**
 * A seller is identified by the organisation's id, a buyer by the department's name.
 */
const accusedOf = ({ RAISED_AGAINST_ROLE, SELLER_ORG_ID, BUYER_DEPARTMENT }: Incident): string =>
  RAISED_AGAINST_ROLE === 'SELLER' ? SELLER_ORG_ID : BUYER_DEPARTMENT;

const mailAddressOf = (incident: Incident): string => {
  // This makes the same choice as `accusedOf`, because each contact function expects its own kind
  // of key. If only one of the two changed, a department's name could be looked up as a seller's
  // id.
  const contactOf = incident.RAISED_AGAINST_ROLE === 'SELLER' ? sellerContact : buyerContact;
  return contactOf(accusedOf(incident)).email;
};

/** Counts the incidents against the same party by their reason. */
function deviations(incident: Incident, context: Context) {
  const accused = accusedOf(incident);
  // Settled incidents are not left out, so the counts cover the party's whole stored record.
  const all = incidentsOf(context).all.filter((one) => accusedOf(one) === accused);
  // The map keeps the first position of a reason but its last severity. Incidents with the reasons
  // A, B, A and the severities MILD, SERIOUS, SEVERE give A with SEVERE and a count of 2, then B
  // with SERIOUS and a count of 1.
  const reasons = new Map(all.map(({ REASON, ADMIN_SEVERITY }) => [REASON, ADMIN_SEVERITY]));
  return [...reasons].map(([reason, severity]) => ({
    severity,
    reason,
    count: all.filter(({ REASON }) => REASON === reason).length,
  }));
}

/** Summarises the data about the accused, and proposes a notice and a mail. */
const showCause: Action = onlyFor(['admin'], (fields: Fields, context) => {
  const incident = askedIncident(fields, context);
  const { REASON, ADMIN_SEVERITY, INCIDENT_ID, ORDER_NO, PRODUCT_DETAILS } = incident;
  // If no order has this number, `VALUES` falls back to the name of the offer, and to an empty
  // list without one.
  const order = ordersOf(context).find(ORDER_NO);
  const offer = PRODUCT_DETAILS.productName;
  const accused = partyName(incident, 'RAISED_AGAINST');
  const subject = `Show cause: ${REASON}`;
  const message = `Incident ${INCIDENT_ID} was raised against ${accused}: ${REASON}. Please explain this within ten days.`;
  return {
    responseCode: 'SUCCESS',
    INCIDENT_ID,
    DEVIATION_COUNT: {
      SEVERITY_TYPE: ADMIN_SEVERITY,
      REASON_NAME: REASON,
      PROCEED_TO: courses[ADMIN_SEVERITY],
      NOTICE_SUBJECT: asReferences(subject),
      NOTICE_MESSAGE: asReferences(message),
      NOTIFICATION_SUBJECT: subject,
      NOTIFICATION_DATA: message,
      TO_MAILID: mailAddressOf(incident),
      COMPETENT_MAILID: 'incidents@example.org',
      DEVIATIONS: deviations(incident, context),
    },
    VALUES: order ? order.order_items.map(({ title }) => title) : offer ? [offer] : [],
  };
});

/** The requests of the app before a user acts on an incident. */
export const reading: Record<string, Action> = {
  'INCIDENT_VIEW_DETAIL / INCIDENT_VIEW': incidentView,
  'GET_SHOW_CAUSE / INCIDENT_VIEW': showCause,
};
