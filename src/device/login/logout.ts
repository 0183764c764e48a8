import { showDialog } from '#core/dialogs/dialog';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { decryptResponseText } from '#core/server/sealing';
import { openAfterSession } from '#core/server/sessionEnd';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { decode } from '#core/values/encoding';
import { showAlert } from '../lifeCycle/nativeDialogs';
import { getDomainUrl, getQevUrl, setting } from '../settings/settings';
import { forgetSession } from './forgetSession';
import { logoutQuestion } from './logoutQuestion';
import { post } from './post';
import { whileSessionRuns } from './runningSession';

declare global {
  var logoutUser: typeof zavLogoutUser;
}

/** Asks the user before the session ends. */
export function askToLogOut(logOut: () => void): void {
  const question = {
    title: frameworkText('LBL_MESSAGE'),
    message: logoutQuestion(VRB.getFWBundleValue('MSG_SIGNOF_CONF')),
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
  };
  showDialog(question, logOut);
}

export const zavLogoutUser = (): void => askToLogOut(logoutSuccess);

/** Ends the session on the sign-on server, which then ends the session on the app's server. */
async function sendLogout(): Promise<void> {
  const returnPage = encodeURIComponent(`${getDomainUrl()}logout.jsp`);
  const query = `client_id=${setting('client-id')}&redirect_uri=${returnPage}`;
  // The page shows a wait for a request by its data.
  const wait = { data: query };
  VQLOADMASKMANAGER.initiateLoadMask(wait, frameworkText('LOADING_MSG'));
  const { status, text } = await post(`${getQevUrl()}logout?${query}`);
  VQLOADMASKMANAGER.hideLoadMask(wait);
  if (status === 200) validateLogoutResponse(text);
  else showAlert(frameworkText('ERR_LOGOUT', 'Logout Error'));
}

/** The sign-on server gets no token, so it would log out whoever is signed on in this browser. */
export const logoutSuccess = (): void => whileSessionRuns(sendLogout);

export function validateLogoutResponse(answer: string): void {
  const text = decryptResponseText(answer) ?? '';
  // Any other answer, such as a page, says nothing about the session.
  if (text.includes('STATUS')) forgetSession();
  if (isConfirmed(text)) openAfterSession('index.html');
  else showAlert(frameworkText('ERR_LOGOUT', 'Logout Error'));
}

function isConfirmed(text: string): boolean {
  try {
    return decode(text)[0].STATUS === 'SUCCESS';
  } catch {
    return false;
  }
}

Object.assign(globalThis, {
  logoutSuccess,
  logoutUser: zavLogoutUser,
  validateLogoutResponse,
  zavLogoutUser,
});
