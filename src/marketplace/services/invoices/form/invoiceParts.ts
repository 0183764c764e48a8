import { isArray } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { userDetails } from '../../../common/session/userDetails';
import { billingAddresses } from '../../../orders/invoice/billingAddresses';
import { chosenService, serviceFields } from '../../chosen/chosenService';
import type { BillingCycle } from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import type { InvoiceParts } from './invoiceRecord';

interface BankAccount {
  /** A boolean, or its text. */
  primaryAccount?: unknown;
}

function primaryAccount(): BankAccount | undefined {
  const accounts = userDetails.getDetails('companyBankDetails');
  return isArray(accounts)
    ? (accounts as BankAccount[]).find((account) => String(account.primaryAccount) === 'true')
    : undefined;
}

/** After another service was chosen, the back key may lead to this form again. That service doesn't have the cycle. */
function billedCycle(): BillingCycle | undefined {
  const chosen = serviceFields();
  const { billingCycles = [], billingCycleId, billedService = chosen } = serviceStore;
  if (JSON.stringify(billedService) !== JSON.stringify(chosen)) return undefined;
  return billingCycles.find((cycle) => String(cycle.billing_cycle_id) === String(billingCycleId));
}

/** Collects the seller's earlier choices, and the address whose index the form holds. */
export function invoiceParts({ model }: Pick<FormManager, 'model'>): InvoiceParts {
  const addressIndex = String(model.getValue('BILLING_ADDRESS'));
  return {
    cycle: billedCycle(),
    consignee: chosenService()?.consignee,
    consigneeId: serviceStore.SELECTED_CONSIGNEE_ID,
    itemId: serviceStore.SELECTED_ORDER_ITEM_ID,
    account: primaryAccount(),
    address: billingAddresses().find((_, index) => String(index) === addressIndex),
  };
}
