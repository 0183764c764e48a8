import type { Action } from '../../core/feature';
import { SUPPLIERS } from '../catalogue/suppliers';
import { accepted, refused } from '../forms/submitAnswers';

/** Accepts an enquiry. The sample's suppliers never answer, so nothing is stored. */
export const sendEnquiry: Action = ({ SUPPLIER_ID, ENQUIRY = '' }) => {
  const supplier = SUPPLIERS.find(({ id }) => id === SUPPLIER_ID);
  if (!supplier) return refused('The supplier is not known.');
  if (!ENQUIRY.trim()) return refused('Say what you need.');
  return accepted(`${supplier.name} has your enquiry.`);
};
