import type { BrowserWindow } from '#device/container/container';
import { widgets } from '#workspace/widgets/widgets';
import { showResultBanner } from '../../common/screens/banner';
import { readable } from '../../common/values/addressTexts';
import { amountText } from '../../common/values/decimals';
import { ownCharge } from '../payment/ownCharge';
import { bannerKind, type PaymentResult, payCharge } from '../payment/payCharge';
import { challanList, ledgerList } from './ids';

function refreshLists(): void {
  for (const widgetId of [ledgerList, challanList]) widgets.getWidget(widgetId)?.refresh();
}

/** Shows the result on this screen. The list of orders isn't affected. */
function showResult(result: PaymentResult): void {
  showResultBanner(readable(result.paymentMessage), bannerKind(result));
  refreshLists();
}

/** Resolves when the user has returned from the payment page. */
const untilBack = (window?: BrowserWindow) =>
  new Promise<void>((resolve) => {
    if (window) window.on('exit', () => resolve());
    else addEventListener('pageshow', () => resolve(), { once: true });
  });

/** Pays the charge for an order that the bank guarantee no longer covers. */
export function ProceedChallanPayment(contractNumber: string, totalValue: unknown): Promise<void> {
  const amount = amountText(ownCharge(totalValue).total);
  return untilBack(payCharge({ contractNumber, amount }, showResult, refreshLists));
}

Object.assign(globalThis, { ProceedChallanPayment });
