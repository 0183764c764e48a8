import { userDetails } from '../../common/session/userDetails';
import { maskEmail, maskMobile } from './masks';
import './codeRows.css';

/** Returns the template's data for the rows with a one-time code. */
export const codeRows = (otp_reference: string) => ({
  otp_reference,
  maskedMobile: maskMobile(userDetails.getDetails('primaryMobile')),
  maskedEmail: maskEmail(userDetails.getDetails('primaryEmail')),
});
