import { takeStep } from '#core/leaving/leaving';
import { options } from '#core/options';
import { vq } from '#core/root';
import { askForPage } from '../../common/lists/listHook';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { publishOperations } from '../../common/publishOperations';
import { usualText } from '../../common/screens/banner';
import { whenNoWindow } from '../../common/screens/templateWindow';
import { getGlobal, setGlobal } from '../../common/session/sessionValues';
import { addressText } from '../../common/values/addressTexts';
import { takeResult } from './pageResult';
import { bannerKind, type PaymentResult } from './payCharge';

/** Returns to the list, which reloads and shows the result of the payment. */
function showResult(result: PaymentResult): void {
  setGlobal('displayPaymentToast', 'true');
  // The list keeps its search, so it shows the order that can be accepted now.
  askForPage(currentOrdersApp(), getGlobal('orderListing_pageNo'));
  // The list may be open already, and the address may be the same as after the last payment.
  options.workspace.forceReloadWorkspace = true;
  const kind = bannerKind(result);
  // Without a value, the one of the last payment would stay in the address.
  vq.HashManager?.setHash({
    WORKSPACE_ID: 'ORDERS_WS',
    message: addressText(result.paymentMessage || usualText(kind)),
    status: addressText(kind),
  });
}

/**
 * In a browser, the user may have gone on in the app beside the payment page, and have entered something else there. If
 * they stay, nothing waits for the list, which would then tell the result of an earlier payment from an earlier address.
 */
function showWithoutLoss(result: PaymentResult): void {
  vq.zav.orderPaymentStatus = result.paymentStatus;
  vq.zav.orderPaymentContractNumber = result.contractNumber;
  const isUsersStep = true;
  whenNoWindow(() => takeStep(() => showResult(result), undefined, isUsersStep));
}

export const { showToastOnHybrid } = publishOperations({
  /** The text is a list with the result, as the payment page leaves it. */
  showToastOnHybrid: (text: string): void => takeResult(text, showWithoutLoss),
});
