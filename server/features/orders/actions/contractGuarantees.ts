/*
 * Handles the steps by which a seller downloads, submits and looks up the bank guarantee of a
 * contract. Each step finds its order by the contract number and hands it to the marketplace's
 * contract guarantees, which decide whether the step fits the current state. Submitting also needs
 * an uploaded document of the right kind, which is checked first.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { attachmentsOf } from '../../attachments/attachments';
import type { IssuingBank } from '../records/contractGuarantees';
import { done, refused } from '../records/outcome';
import { ordersOf } from '../state';
import { bySeller } from './bySeller';

/** The upload must be a document of the guarantee, not just any file. */
function hasDocument(fields: Fields, context: Context): boolean {
  // Object.values reads the files from an array as well as from an object with keys. If there are
  // none, the result is empty and the submission is refused.
  const files = Object.values(
    objectInField<{ attachmentRefNumber?: string }[]>(fields, 'FILE_DATA'),
  );
  // One fitting document is enough. The page code comes from the stored attachment, not from the
  // request, so a reference that is missing or unknown does not count.
  return files.some(
    (file) =>
      attachmentsOf(context).get(file?.attachmentRefNumber ?? '')?.pageCode === 'EPBG_UPLOAD',
  );
}

/**
 * Read twice for one submission: first to find the contract number, then for the bank's data.
 */
const detailsIn = (fields: Fields) => objectInField(fields, 'EPBG_DETAILS');

function readBank(details: Record<string, unknown>): IssuingBank {
  // A missing or null detail becomes an empty text and a number becomes its digits, so the record
  // has a trimmed text in all fields. Other details in the request are dropped.
  const text = (name: keyof IssuingBank) => String(details[name] ?? '').trim();
  return {
    issuer_bank_name: text('issuer_bank_name'),
    issuer_bank_branch: text('issuer_bank_branch'),
    issuer_bank_IFSC: text('issuer_bank_IFSC'),
    issuer_bank_manager_name: text('issuer_bank_manager_name'),
    issuer_bank_manager_email: text('issuer_bank_manager_email'),
  };
}

/** The steps with which a seller proves the bank guarantee for a contract. */
export const contractGuarantees: Record<string, Action> = {
  'INIT_DOWNLOAD_EPBG / ZAV_FULFILMENT': bySeller('CONTRACT_NO', (orderNo, _, context) => {
    const orders = ordersOf(context);
    return orders.change(orderNo, (order) => orders.contractGuarantees.download(order));
  }),
  'VERIFY_EPBG / ZAV_FULFILMENT': bySeller(
    (fields) => String(detailsIn(fields).contract_number),
    (orderNo, fields, context) => {
      const orders = ordersOf(context);
      return orders.change(orderNo, (order) =>
        hasDocument(fields, context)
          ? orders.contractGuarantees.verify(order, readBank(detailsIn(fields)))
          : refused('Please upload the bank guarantee.'),
      );
    },
  ),
  'ISSUE_BANK_DETAILS / ZAV_FULFILMENT': bySeller('CONTRACT_NO', (orderNo, _, context) => {
    const orders = ordersOf(context);
    return orders.change(orderNo, (order) => {
      const data = orders.contractGuarantees.issuingBankOf(order);
      // Before the seller has submitted the details there may be no bank to name, which is an
      // ordinary refusal and not an error.
      return data ? { ...done(''), data } : refused('The issuing bank is not known yet.');
    });
  }),
};
