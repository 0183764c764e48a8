import { MEHTA, SELLER } from '../../orders/records/parties';
import type { Incident, Step } from '../incident';
import { byFirstSeller } from './makers';
import { CATEGORIES, firstOfficer, nameOfCategory } from './officers';

type Fixed = 'INCIDENT_ID' | 'CREATED_AT';

/** The fields that distinguish an incident. All others have default values. */
export type IncidentFacts = Pick<Incident, Fixed> & Partial<Incident>;

/** Makes the first entry of a thread. */
const firstStep = (incident: Incident): Step => ({
  type: 'RAISED',
  message: incident.INCIDENT_DESC || incident.REASON,
  by: incident.MAKER_NAME,
  role: incident.MAKER_ROLE,
  at: incident.CREATED_AT,
  to: ['RAISED_AGAINST'],
});

/** By default the first seller reports that the first buyer has not paid for an order. */
export function makeIncident(facts: IncidentFacts): Incident {
  const { REASON = 'Payment is overdue' } = facts;
  const incident: Incident = {
    INCIDENT_FOR: 'CONTRACT',
    OFFERING_TYPE: 'goods',
    VERSION: '3.0',
    INCIDENT_STATUS: 'Pending',
    ADMIN_SEVERITY: 'SERIOUS',
    REASON,
    TITLE: REASON,
    INCIDENT_DESC: '',
    ORDER_NO: 'CN-2026-0002',
    SHIPMENT_NO: '-1',
    BID_NO: '',
    PRODUCT_ID: '',
    PRODUCT_CATEGORY_ID: CATEGORIES.chairs.id,
    PRODUCT_CATEGORY_NAME: nameOfCategory(CATEGORIES.chairs),
    RAISED_AGAINST_ROLE: 'BUYER',
    SELLER_ORG_ID: SELLER.orgId,
    SELLER_NAME: SELLER.name,
    BUYER_NAME: MEHTA.name,
    BUYER_DEPARTMENT: MEHTA.departmentName,
    ...byFirstSeller,
    DCEO_ID: firstOfficer.id,
    INCIDENT_DETAILS: {},
    PRODUCT_DETAILS: {},
    thread: [],
    documents: [],
    recommendations: [],
    deciders: [],
    ...facts,
  };
  if (!facts.thread) incident.thread = [firstStep(incident)];
  return incident;
}
