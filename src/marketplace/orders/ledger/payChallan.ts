import { leaving } from '#core/leaving/leaving';
import { readListAnswer } from '#core/store/listAnswer';
import type { BrowserWindow } from '#device/container/container';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { widgets } from '#workspace/widgets/widgets';
import { publishOperations } from '../../common/publishOperations';
import { sendRequest } from '../../common/requests/sendRequest';
import { showResultBanner } from '../../common/screens/banner';
import { leavePage } from '../../common/session/leavePage';
import { readable } from '../../common/values/addressTexts';
import { amountText } from '../../common/values/decimals';
import { shownView } from '../dialog/refreshList';
import { ownCharge } from '../payment/ownCharge';
import { bannerKind, type PaymentResult, payCharge } from '../payment/payCharge';
import { challanList, challanRows, ledgerList } from './ids';
import { ledgerRows } from './ledgerRows';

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

/**
 * Loads the list's records once more, and returns whether the challan is still open. It may have been paid without the
 * app's knowledge, if the app has reloaded in the meantime.
 */
async function isChallanDue(contractNumber: unknown): Promise<boolean> {
  const request = shownView(challanList)?.store?.params;
  // A server script may offer the payment on another screen.
  if (!request) return true;
  const answer = await sendRequest({ ...request });
  const rows = ledgerRows(readListAnswer(answer).records, challanRows)?.records ?? [];
  // The names of the fields are up to the server's metadata, and a contract's number may come as a number.
  return rows
    .map((row) => Object.values<unknown>(row).map(String))
    .some((values) => values.includes(String(contractNumber)) && !values.includes('Paid'));
}

/** Pays the charge for an order that the bank guarantee no longer covers. */
async function pay(contractNumber: string, totalValue: unknown): Promise<void> {
  const isStillHere = noteScreen();
  const isDue = await isChallanDue(contractNumber);
  await leaving.untilAnswered();
  if (!isStillHere()) return;
  if (!isDue) {
    refreshLists();
    return;
  }
  const amount = amountText(ownCharge(totalValue).total);
  let back: Promise<void> | undefined;
  leavePage(() => {
    back = untilBack(payCharge({ contractNumber, amount }, showResult, refreshLists));
  });
  // There is nothing to wait for while the user is asked about unsaved entries.
  await back;
}

export const { ProceedChallanPayment } = publishOperations({ ProceedChallanPayment: pay });
