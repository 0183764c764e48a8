import { vq } from '#core/root';
import { drawTemplate } from '#kit/views/drawTemplate';
import { templateFolder } from '../../common/templateFolder';
import '../details/parts/styles';
import './issue_bank_details.vqtpl';

/** Shows the bank that has issued a guarantee, as the server describes it. */
export function showIssuingBank(issueBankDetails: unknown): void {
  const place = (markup: string) => {
    const message = document.createElement('div');
    message.innerHTML = markup;
    const title = 'Issuing Bank Details';
    new vq.Window({ dialogType: 'WINDOW', title, message, hideDefaultButton: true }).show();
  };
  drawTemplate('issue_bank_details.vqtpl', { issueBankDetails }, place, templateFolder);
}
