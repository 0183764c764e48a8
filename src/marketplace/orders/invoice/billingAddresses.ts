import { isArray } from '#core/values/kinds';
import { userDetails } from '../../common/session/userDetails';

export interface BillingAddress {
  address?: string;
  [field: string]: unknown;
}

/** The form holds the position of an address in this list. */
export function billingAddresses(): BillingAddress[] {
  const addresses = userDetails.getDetails('companyAddress');
  return isArray(addresses) ? (addresses as BillingAddress[]) : [];
}
