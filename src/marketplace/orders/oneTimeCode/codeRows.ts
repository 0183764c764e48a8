import { userDetails } from '../../common/session/userDetails';
import { maskEmail, maskMobile } from './masks';
import './codeRows.css';

/**
 * Returns the template's data for the rows with a one-time code. The names of their controls begin with that of the
 * window.
 */
export const codeRows = (codeWindow: 'accept' | 'otp', otp_reference: string) => ({
  codeWindow,
  otp_reference,
  maskedMobile: maskMobile(userDetails.getDetails('primaryMobile')),
  maskedEmail: maskEmail(userDetails.getDetails('primaryEmail')),
});
