/*
 * Answers the wizard's verification buttons for sellers. One function builds all the actions,
 * which differ in the field they read, the name used in messages and any extra fields in the
 * reply.
 */
import type { Action } from '../../core/feature';
import { onlyFor } from '../../core/sessions/roles';
import type { Fields } from '../../core/transport/request';
import { refusal, success } from './replies';

/** The sample has no register, so every number is valid that does not begin with 0. */
const check = (field: string, name: string, more?: (fields: Fields) => object): Action =>
  onlyFor(['seller'], (fields: Fields) => {
    // Trimming comes first, so a blank entry counts as missing and " 012" is refused for its
    // leading 0.
    const number = fields[field]?.trim();
    if (!number) return refusal(`Enter the ${name}.`);
    if (number.startsWith('0')) return refusal(`No ${name} begins with 0.`);
    // The extra fields are added only after both checks have passed, and would replace a field of
    // the same name in the reply.
    return { ...success(`The ${name} is verified.`), ...more?.(fields) };
  });

export const checks = {
  'VERIFY_PAN / GET_AADHAR_DETAILS': check('AADHAAR_NUMBER', 'Aadhaar number'),
  'VERIFY_STARTUP_INDIA / SELLERPROFILE': check('DIPP_NO', 'DIPP number', (fields) => ({
    dippNumber: fields.DIPP_NO,
    dippMobileNumber: fields.START_UP_MOBILE_NO,
  })),
  'VERIFY_TAX_INFO / SELLERPROFILE': check('ACKNOWLEDGEMENT_NUMBER', 'acknowledgement number'),
  'VERIFY_MCA_CIN / SELLERPROFILE': check('CIN', 'company identification number'),
  'VERIFY_MSME / SELLERPROFILE': check('UAM_TXT_FLD', 'memorandum number'),
};
