import { userDetails } from '../../common/session/userDetails';
import { maskEmail, maskMobile } from './masks';
import './codeRows.css';

/**
 * Returns what the rows for a one-time code show. The names of their controls begin with that of
 * their window.
 */
export const codeRows = (codeWindow: 'accept' | 'otp', otp_reference: string) => ({
  codeWindow,
  otp_reference,
  maskedMobile: maskMobile(userDetails.getDetails('primaryMobile')),
  maskedEmail: maskEmail(userDetails.getDetails('primaryEmail')),
});
