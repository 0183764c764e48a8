import { SELLER } from '../../orders/records/parties';
import type { IncidentStatus } from '../incident';
import { QUICK_SUPPLIES, type SellerParty } from '../records/catalogue';
import type { IncidentFacts } from '../records/makeIncident';

/** The data of a sample incident, without its number and its day. */
export type SampleFacts = Omit<IncidentFacts, 'INCIDENT_ID' | 'CREATED_AT'>;

/** Returns an item of the list, starting again after the last one, so that all items are used. */
export const inTurn = <Item>(items: readonly Item[], index: number) =>
  items[index % items.length] as Item;

export const sellers: SellerParty[] = [
  { orgId: 'ORG-3', name: 'Deccan Office Mart' },
  SELLER,
  { orgId: 'ORG-4', name: 'Eastern Electricals' },
  { orgId: 'ORG-5', name: 'Rohan &amp; Sons' },
  QUICK_SUPPLIES,
];

export const against = ({ orgId, name }: SellerParty) =>
  ({ RAISED_AGAINST_ROLE: 'SELLER', SELLER_ORG_ID: orgId, SELLER_NAME: name }) as const;

export const allStatuses: IncidentStatus[] = [
  'Pending',
  'In-Progress',
  'EscalatedToZav',
  'Closed',
  'RECOMMEND_ACTION',
  'SCNSENT',
  'RESPONDED_TO_SCN',
  'Rejected',
  'TOOK_ACTION',
];

/** The first seller has no sanctions, so its incidents only have these statuses. */
const harmlessStatuses: IncidentStatus[] = [
  'Pending',
  'In-Progress',
  'EscalatedToZav',
  'Closed',
  'RECOMMEND_ACTION',
  'Rejected',
];

export const statusAgainst = (seller: SellerParty, index: number): IncidentStatus =>
  inTurn(seller === SELLER ? harmlessStatuses : allStatuses, index);
