import { SELLER } from '../../orders/records/parties';
import type { Incident, IncidentStatus } from '../incident';
import { QUICK_SUPPLIES, type SellerParty } from '../records/catalogue';
import type { IncidentFacts } from '../records/makeIncident';

/** A sample incident without its number and its day. */
export type SampleFacts = Omit<IncidentFacts, 'INCIDENT_ID' | 'CREATED_AT'>;

/** Goes round the list, so that its items are spread over the incidents. */
export const inTurn = <Item>(items: readonly Item[], index: number) =>
  items[index % items.length] as Item;

type Maker = Pick<
  Incident,
  'MAKER_ROLE' | 'CREATED_BY' | 'MAKER_NAME' | 'MAKER_ORG_ID' | 'MAKER_ORG_NAME'
>;

export const byFirstSeller: Maker = {
  MAKER_ROLE: 'SELLER',
  CREATED_BY: 'seller1',
  MAKER_NAME: 'Asha Rao',
  MAKER_ORG_ID: SELLER.orgId,
  MAKER_ORG_NAME: SELLER.name,
};

const withoutOrganisation = { MAKER_ORG_ID: '', MAKER_ORG_NAME: '' };

export const byFirstBuyer: Maker = {
  MAKER_ROLE: 'BUYER',
  CREATED_BY: 'buyer1',
  MAKER_NAME: 'Rohan Mehta',
  ...withoutOrganisation,
};

/** The other buyers do not sign on in the sample. */
export const byBuyer = (name: string): Maker => ({
  ...byFirstBuyer,
  CREATED_BY: name,
  MAKER_NAME: name,
});

export const byAdministrator: Maker = {
  MAKER_ROLE: 'ADMIN',
  CREATED_BY: 'admin1',
  MAKER_NAME: 'Meera Nair',
  ...withoutOrganisation,
};

export const sellers: SellerParty[] = [
  { orgId: 'ORG-3', name: 'Deccan Office Mart' },
  SELLER,
  { orgId: 'ORG-4', name: 'Eastern Electricals' },
  { orgId: 'ORG-5', name: 'Lotus Enterprises' },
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

/** The first seller is in good standing, so the marketplace has never acted against it. */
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
