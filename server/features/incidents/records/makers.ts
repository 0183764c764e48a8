import { SELLER } from '../../orders/records/parties';
import type { Incident } from '../incident';

/** The fields of an incident about the user who has reported it. */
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

/** The other buyers can't sign on in the sample. */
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
