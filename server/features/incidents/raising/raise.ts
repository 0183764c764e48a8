/*
 * Builds the actions that raise an incident, which differ only in the function that reads the
 * form. Each one makes a complete incident from the form, the user and the clock, compares it with
 * the open ones and stores it only if none of them is about the same matter. The answer carries
 * the new id.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { detailOf, hasRole } from '../../../core/sessions/roles';
import { done, refused } from '../../orders/records/outcome';
import { readForm, refusalOf } from '../actions/request';
import { type Incident, isSettled } from '../incident';
import { incidentsOf, nameOfUser, roleOf } from '../state';
import { onOffer } from './onOffer';
import { onBid, onOrder } from './onOrder';
import type { ReadReport } from './report';

/** Two reports with the same values in these fields are about the same matter. */
const marks = [
  'CREATED_BY',
  'INCIDENT_FOR',
  'ORDER_NO',
  'SHIPMENT_NO',
  'BID_NO',
  'PRODUCT_ID',
  'SELLER_ORG_ID',
  'REASON',
  'INCIDENT_DESC',
] as const satisfies (keyof Incident)[];

function makerFacts(context: Context) {
  const { user } = context;
  // Only sellers have an organisation here. The empty texts for others replace the first seller's
  // data, which makeIncident would use by default.
  const isSeller = hasRole(user, 'seller');
  return {
    MAKER_ROLE: roleOf(context),
    CREATED_BY: detailOf(user, 'userId'),
    MAKER_NAME: nameOfUser(user),
    MAKER_ORG_ID: isSeller ? detailOf(user, 'primaryOrgId') : '',
    MAKER_ORG_NAME: isSeller ? detailOf(user, 'primaryOrgName') : '',
  };
}

/** After a lost answer the app sends a report again, which must not raise a second incident. */
const raise =
  (readReport: ReadReport): Action =>
  (fields, context) => {
    // If refusalOf returns a text, the form is not read at all.
    const facts = refusalOf(context) ?? readReport(readForm(fields), context);
    if (typeof facts === 'string') return refused(facts);
    const incidents = incidentsOf(context);
    // Making the incident first fills in the defaults, such as "-1" for the shipment, so that the
    // comparison sees complete values. Nothing is stored yet, so a duplicate uses up no number.
    const incident = incidents.make({
      ...facts,
      ...makerFacts(context),
      CREATED_AT: context.now().toISOString(),
    });
    // Settled incidents don't count, so the same matter can be raised again after its end.
    const earlier = incidents.all.find(
      (one) => !isSettled(one) && marks.every((mark) => one[mark] === incident[mark]),
    );
    if (earlier) return refused(`This incident exists already: ${earlier.INCIDENT_ID}.`);
    incidents.all = [incident, ...incidents.all];
    const { INCIDENT_ID } = incident;
    return { ...done(`Incident ${INCIDENT_ID} created.`), INCIDENT_ID };
  };

/** The ways to raise an incident. */
export const raising: Record<string, Action> = {
  'CONTRACT_INCIDENT / INCIDENT_CREATE': raise(onOrder),
  'BID_INCIDENT / INCIDENT_CREATE': raise(onBid),
  'PRODUCT_INCIDENT / INCIDENT_CREATE': raise(onOffer),
};
