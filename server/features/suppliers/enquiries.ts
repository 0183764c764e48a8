import type { Action } from '../../core/feature';
import { SUPPLIERS } from '../catalogue/suppliers';
import { accepted, refused } from '../forms/submitAnswers';

/** Takes an enquiry. The sample's suppliers never answer one, so nothing is kept. */
export const sendEnquiry: Action = ({ SUPPLIER_ID, ENQUIRY = '' }) => {
  const supplier = SUPPLIERS.find(({ id }) => id === SUPPLIER_ID);
  if (!supplier) return refused('The supplier is not known.');
  if (!ENQUIRY.trim()) return refused('Say what you need.');
  return accepted(`${supplier.name} has your enquiry.`);
};
