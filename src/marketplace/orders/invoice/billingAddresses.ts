import { isArray } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { userDetails } from '../../common/session/userDetails';

export interface BillingAddress {
  address?: string;
  [field: string]: unknown;
}

/** Returns the seller's addresses. An invoice's form stores an address as its index in this list. */
export function billingAddresses(): BillingAddress[] {
  const addresses = userDetails.getDetails('companyAddress');
  return isArray(addresses) ? (addresses as BillingAddress[]) : [];
}

/** Offers the addresses in a field of the form. */
export function offerAddresses(form: FormManager, itemId: string): void {
  const labels = billingAddresses().map(({ address }) => address);
  form.updateComboRawStore(itemId, Object.keys(labels), labels);
}
