/*
 * Connects the bank guarantee's controls in a drawn template with three flows: opening the
 * verification form, showing the issuing bank, and downloading the guarantee's document. A flow
 * takes the contract from the data attributes of the tapped control. Verifying and downloading
 * also note it in the shared `zav.epbg`, which the verification form copies when it is
 * initialized. Both success handlers are published as globals too.
 */
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { downloadDocument } from '../../common/documents/downloads';
import { isSuccess } from '../../common/requests/responseCode';
import { guardTaps } from '../../common/screens/tapGuard';
import { zav } from '../../common/zav';
import { orderRefresher } from '../details/refreshOrder';
import '../record/screenStore';
import type { OrderResult } from '../requests/answers';
import { askAction } from '../requests/requests';
import { showFailure } from '../requests/showFailure';
import { showIssuingBank } from './issuingBank';
import './verificationForm';
import { openVerification } from './verificationWindow';

function verify({ dataset }: HTMLElement): void {
  const { contractNo, qevSellerId } = dataset;
  // Both values are overwritten, even with undefined, so no seller id of an earlier contract stays
  // behind. This has to happen before the window opens, since the form takes its contract from
  // here.
  Object.assign(zav.epbg, { contractNo, qevSellerId });
  openVerification();
}

async function issueBankDetailsSuccessHandler(result: OrderResult): Promise<void> {
  if (isSuccess(result)) await showIssuingBank(result.data);
  else showFailure(result, 'Error while processing data.');
}

/** If another order is on the screen by then, the details don't show, since they would seem to belong to that one. */
async function askForIssuingBank(control: HTMLElement): Promise<void> {
  const { contractNo } = control.dataset;
  const result = await askAction('ISSUE_BANK_DETAILS', { CONTRACT_NO: contractNo });
  if (result && control.isConnected) await issueBankDetailsSuccessHandler(result);
}

/**
 * The default refresher is made only for callers that pass none. `download` passes the one it made
 * before its request.
 */
function initDownloadEPBGSuccessHandler(
  result: OrderResult,
  { dataset }: HTMLElement,
  refresh = orderRefresher(),
): void {
  if (!isSuccess(result)) {
    showFailure(result, 'Error while initiating your request.', refresh);
    return;
  }
  // Encoding keeps the number within its parameter: "A/1&2" becomes "A%2F1%262".
  const number = encodeURIComponent(dataset.contractNo ?? '');
  downloadDocument(`/fulfilment/fds?contract_number=${number}`);
  refresh();
}

/** The server prepares the document first. */
async function download(control: HTMLElement): Promise<void> {
  const { contractNo } = control.dataset;
  zav.epbg.contractNo = contractNo;
  const refresh = orderRefresher();
  const result = await askAction('INIT_DOWNLOAD_EPBG', { CONTRACT_NO: contractNo });
  if (result) initDownloadEPBGSuccessHandler(result, control, refresh);
}

const flows: [controls: string, flow: (control: HTMLElement) => unknown][] = [
  ['.verify-epbg', verify],
  ['.issue-bank-details', askForIssuingBank],
  ['.epbg-download-btn', download],
];

/** Adds the handlers for the controls of a bank guarantee inside a drawn template. */
export function bindGuaranteeControls(element: HTMLElement): void {
  // Removing the earlier handlers first lets the same element be bound again without a tap running
  // its flow twice.
  const screen = $(element).off('.guarantee');
  for (const [controls, flow] of flows) {
    listen(pageOwner, screen, 'click.guarantee', controls, ({ currentTarget }) =>
      guardTaps([currentTarget], async () => flow(currentTarget)),
    );
  }
}

Object.assign(globalThis, { issueBankDetailsSuccessHandler, initDownloadEPBGSuccessHandler });
