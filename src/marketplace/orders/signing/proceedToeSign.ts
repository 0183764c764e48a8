import { needs } from '#core/needs';
import { bundleMarkup } from '#core/texts/bundleText';
import { encode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import { webAddress } from '#device/facades/browser/leaveApp';
import { postFields } from '#device/facades/browser/postFields';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { publishOperations } from '../../common/publishOperations';
import { runOnce } from '../../common/requests/runOnce';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { leavePage } from '../../common/session/leavePage';
import { getValueForKey } from '../../common/session/settings';
import { isValidAadharNumber } from '../../common/values/texts';
import { isWindowOpen, type OpenWindow } from '../dialog/orderStep';
import { refreshList } from '../dialog/refreshList';
import { awaitResult } from '../payment/pageResult';
import type { OrderResult } from '../requests/answers';
import { askAction } from '../requests/requests';
import { isSigned, resultKey, type SigningResult, showeSignResponse } from './signingResult';

/** A signature replaces the one-time code, unless the marketplace has switched signing off. */
export const isSigningOn = (): boolean => (getValueForKey('ESIGN_CONTRACT_ENABLED') || 'Y') === 'Y';

function aadhaarNumberIn({ json_data }: OrderResult): unknown {
  const payload = isObject(json_data) ? json_data.payload : undefined;
  return isObject(payload) ? payload.aadhaar_number : undefined;
}

/** Offers to open the user's profile, where the number can be corrected. The page for logging out leads there. */
function warnAboutNumber(): void {
  const profile = encodeURIComponent(String(getValueForKey('NT_EDIT_PROFILE')));
  const text = bundleMarkup('fulfilment', 'INVALID_AADHAR_NO');
  const message = text.replace('{0}', () => `/fulfilment/logout.jsp?url=${profile}`);
  showDialogBox('USERDEFINED', 'Warning', message);
}

function openSigning(contract: unknown, widgetId: string): void {
  const service = String(getValueForKey('ESIGN_END_POINT_URL'));
  const window = postFields(service, { json_data: encode(contract) }, 'eSignForm');
  if (!window) return;
  const folders = [needs.domainUrl, new URL('/', webAddress(service)).href];
  const expression = `sessionStorage.getItem('${resultKey}')`;
  const refresh = () => refreshList(widgetId);
  const show = (result: SigningResult) => {
    showeSignResponse(result);
    if (isSigned(result)) refresh();
  };
  awaitResult(window, folders, expression, show, refresh);
}

/** Opens the signing service, where the seller signs the contract. The service then accepts the order. */
async function sign(
  contractNumber: string,
  dialog?: OpenWindow,
  widgetId = currentOrdersApp(),
): Promise<void> {
  const answer = await askAction('GET_CONTRACT_HASH', { contractNumber });
  if (!answer || !(await isWindowOpen(dialog))) return;
  if (answer.status !== 'success') {
    showError(answer.message || 'Something went wrong.');
    return;
  }
  dialog?.close();
  if (isValidAadharNumber(aadhaarNumberIn(answer))) {
    leavePage(() => openSigning(answer.json_data, widgetId));
  } else warnAboutNumber();
}

export const { proceedToeSign } = publishOperations({
  proceedToeSign: (...contract: Parameters<typeof sign>): Promise<unknown> =>
    runOnce(contract[1] ?? `sign ${contract[0]}`, () => sign(...contract)),
});
