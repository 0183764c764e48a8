import { formatDate } from '#core/dates/dateText';
import type { ModelData } from '#forms/model/modelData';
import { dayOf } from '#forms/values/dates/typedDate';
import { amountText } from '../../../common/values/decimals';
import type { Consignee } from '../../../orders/record/orderRecord';
import { tryAgain } from '../../errors';
import type { BillingCycle } from '../../requests/records';
import { type Amounts, amountsIn } from './amounts';

/** The data of the invoice that are not among the form's values. */
export interface InvoiceParts {
  cycle?: BillingCycle;
  consignee?: Consignee;
  consigneeId?: string;
  itemId?: string;
  /** The bank account to which the seller is paid. */
  account?: object;
  address?: object;
}

export const missingFields = 'Please fill all the required fields.';

/** Returns why an invoice is impossible. What the user can correct first comes first. */
export function missingPart({ account, address, cycle, consignee }: InvoiceParts) {
  if (!account) {
    return 'You have not specified a Primary bank account in your Seller profile. Please update your profile.';
  }
  if (!address) return missingFields;
  return cycle && consignee ? undefined : tryAgain;
}

const cycleFields = [
  'billing_cycle_id',
  'billing_cycle_number',
  'billing_cycle_start_date',
  'billing_cycle_end_date',
  'billing_frequency_value',
  'billing_frequency_unit',
  'billing_status',
] as const;

const currency = 'INR';

/** Returns the amounts of these items with two decimals, under the names that the server reads. */
const charge = (amounts: Amounts, itemIds: Record<string, string>) => ({
  ...Object.fromEntries(
    Object.entries(itemIds).map(([field, itemId]) => [field, amountText(amounts[itemId])]),
  ),
  currency,
});

function momentOf(stored: unknown): string {
  const day = dayOf(stored);
  return day ? `${formatDate(day, 'Y-m-d')}T00:00:00` : '';
}

const jsonOf = (record?: object): string => (record ? JSON.stringify(record) : '');

/** Returns an invoice in the server's form, in which the account and the address are texts. */
export function invoiceRecord(values: ModelData, parts: InvoiceParts) {
  const { cycle, consignee, consigneeId, itemId, account, address } = parts;
  const amounts = amountsIn(values);
  return {
    ...Object.fromEntries(cycleFields.map((field) => [field, cycle?.[field]])),
    consignee_qev_id: consigneeId,
    consignee_post_id: consignee?.post_id ?? '',
    parent_shipment_id: consignee?.parentShipment?.number ?? '',
    contract_number: values.ORDER_NO,
    seller_invoice_number: values.Invoice_NO,
    invoice_date: momentOf(values.INVOICE_DATE),
    account_details: jsonOf(account),
    billing_address: jsonOf(address),
    shipping_address: consignee?.shipping_address?.address ?? '',
    order_item_id: itemId,
    service_code: values.SERVICE_CODE || '',
    freight: charge(amounts, {
      value: 'FREIGHT',
      CGST: 'FREIGHT_CGST',
      CESS: 'FREIGHT_CESS',
      SGST_UGST_IGST: 'FREIGHT_GST_TYPE',
      GST: 'FREIGHT_GST',
      totalValue: 'FREIGHT_ITEM_PRICE',
    }),
    pro_rata: charge(amounts, {
      value: 'SUB_TOTAL',
      CGST: 'CGST',
      CESS: 'CESS',
      SGST_UGST_IGST: 'SGST_UTGST_IGST',
      GST: 'TAXES_OTHERS',
      totalValue: 'TOTAL_AMOUNT',
    }),
    other_charges: charge(amounts, { value: 'OTHER_CHARGES' }),
    other_charges_remarks: amounts.OTHER_CHARGES_REMARKS || '',
    totalAmountDue: values.SERVICE_TOTAL_AMOUNT_DUE,
  };
}
