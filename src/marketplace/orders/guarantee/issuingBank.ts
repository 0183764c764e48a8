import { showTemplate } from '../../common/screens/templateWindow';
import '../../common/styles/screenParts';
import './issue_bank_details.vqtpl';

/** Shows the bank that has issued a guarantee, as the server describes it. */
export const showIssuingBank = (issueBankDetails: unknown): Promise<void> =>
  showTemplate('Issuing Bank Details', 'issue_bank_details.vqtpl', { issueBankDetails });
