import { bundleMarkup } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { getValueForKey } from '../../common/session/settings';
import { launchInvoiceCreation, launchInvoiceRegeneration } from '../invoice/launch/launchInvoice';
import { accountWarning } from './bankAccount';

/** The reason why an order under a bank guarantee can't be invoiced yet, by the button's mark. */
const openGuarantee = new Map([
  ['P', 'The bank guarantee is being verified.'],
  ['N', 'Please verify the bank guarantee to proceed.'],
]);

/** Only warns: the form is open already, and the message shows above it. */
function warnOfAccount({ dataset }: HTMLElement): void {
  if ((getValueForKey('ACCNT_VALIDATION_ENABLED') || 'Y') !== 'Y') return;
  const warning = accountWarning(dataset);
  if (!warning) return;
  const text = bundleMarkup('fulfilment', warning.key);
  showError(text || warning.fallback);
}

export function createInvoice(button: HTMLElement): void {
  const { epbgVerified = 'Y', orderNo = '', consigneeId, shipmentId } = button.dataset;
  const obstacle = openGuarantee.get(epbgVerified);
  if (obstacle) {
    showDialogBox('MESSAGE', frameworkText('LBL_MESSAGE', 'Message'), obstacle);
    return;
  }
  launchInvoiceCreation(orderNo, consigneeId, shipmentId);
  warnOfAccount(button);
}

export function regenerateInvoice(button: HTMLElement): void {
  const { orderNo = '', consigneeId = '', shipmentId = '' } = button.dataset;
  launchInvoiceRegeneration(orderNo, consigneeId, shipmentId, 'Y');
  warnOfAccount(button);
}
