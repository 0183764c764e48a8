import type { Buyer } from '../../orders/records/order';
import { BUYERS } from '../../orders/records/parties';
import type { Addressee, Incident } from '../incident';

const asAddress = (name: string) => name.toLowerCase().replace(/[^a-z0-9]+/g, '.');

/** Returns the data about a seller for an incident. */
export const sellerContact = (orgId: string) => ({
  email: `${asAddress(orgId || 'seller')}@example.org`,
  mobile: `90000000${orgId.replace(/\D/g, '').padStart(2, '0')}`,
});

const unknownBuyer: Buyer = {
  name: '',
  departmentName: '',
  address: '',
  city: '',
  phone_number: '',
};

/** Returns the data about a buyer for an incident, by department. */
export function buyerContact(departmentName: string) {
  const known = BUYERS.find((buyer) => buyer.departmentName === departmentName) ?? unknownBuyer;
  return {
    ministry: 'State Government',
    organisation: 'Purchase Wing',
    office: known.city ? `${known.city} Office` : 'Head Office',
    email: `${asAddress(known.name || 'buyer')}@example.org`,
    mobile: known.phone_number,
  };
}

const sideNames = {
  SELLER: ({ SELLER_NAME }: Incident) => SELLER_NAME,
  BUYER: ({ BUYER_DEPARTMENT }: Incident) => buyerContact(BUYER_DEPARTMENT).office,
};

/** Returns the name that an incident uses for one of its parties. */
export function partyName(incident: Incident, party: Addressee): string {
  if (party === 'ADMIN') return 'Zav Admin';
  const { RAISED_AGAINST_ROLE, MAKER_ROLE, MAKER_ORG_NAME } = incident;
  if (party === 'RAISED_AGAINST') return sideNames[RAISED_AGAINST_ROLE](incident);
  if (MAKER_ROLE === 'ADMIN') return 'Zav Admin';
  return MAKER_ROLE === 'SELLER' ? MAKER_ORG_NAME : sideNames.BUYER(incident);
}
