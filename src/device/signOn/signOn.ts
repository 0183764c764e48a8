import { page } from '#core/server/page';
import { container } from '../container/container';
import { deviceFields } from '../deviceData/deviceFields';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { keptInPage, pollWindow } from '../facades/browser/windowPoll';
import { showAlert } from '../lifeCycle/nativeDialogs';
import { post } from '../login/post';
import { configuration, validateAppConfiguration } from '../settings/configurationCheck';
import { getDomainUrl, getQevUrl } from '../settings/settings';
import { keepSignOnAnswer } from './signOnAnswer';

const withoutControls = 'scrollbars=yes,location=no,toolbar=no,navigationbuttons=no';

let isBusy = false;

/**
 * The device data and the session take a moment. The button shows that, and another tap has no
 * effect.
 */
function setBusy(isNow: boolean): void {
  isBusy = isNow;
  document.querySelector('#PROCEED_TO_LOGIN')?.setAttribute('aria-busy', String(isNow));
}

/** Calls back with the address at which the server starts a session for this phone. */
function askSessionAddress(callback: (address: string) => void): void {
  VarnelDeviceManager.getInstance().getDeviceData((data) =>
    callback(`${getDomainUrl()}sdauth?${deviceFields(data)}`),
  );
}

/** Lets the user sign on to the marketplace, in a window over the app. */
export function doLogin(): void {
  if (isBusy) return;
  setBusy(true);
  container.on('deviceready', () =>
    askSessionAddress((returnAddress) => {
      setBusy(false);
      if (validateAppConfiguration()) openSignOn(returnAddress);
      else showAlert(configuration.appValidationError);
    }),
  );
}

function openSignOn(returnAddress: string): void {
  const address = `${getQevUrl()}doLogin?redirect_uri=${encodeURIComponent(returnAddress)}`;
  const window = container.openBrowser?.(address, '_blank', withoutControls);
  if (!window) return;
  const failed = new Promise<unknown>((fail) => {
    window.on('loaderror', fail);
    pollWindow({
      window,
      folders: [getDomainUrl()],
      expressions: [
        keptInPage('isHybrid', 'obj.isHybrid'),
        keptInPage('authCode', 'obj.authCode'),
        keptInPage('response', 'JSON.stringify(obj.response)'),
      ],
      handOver: (_isHybrid, code, answer) => afterLogin(code, answer),
      unanswered: () => fail(undefined),
    });
  });
  // This window has no controls, so the user could not close it after a failure.
  failed.then(() => {
    window.close();
    showAlert('The sign-on has failed. Please try again.', 'Login Error');
  });
}

/** Starts the app's own session with the code from the sign-on, and enters the app. */
export async function afterLogin(code: string, answer: string): Promise<void> {
  setBusy(true);
  await keepSignOnAnswer(answer);
  askSessionAddress(async (address) => {
    const { status } = await post(`${address}&code=${encodeURIComponent(code)}`);
    setBusy(false);
    if (status === 200) page.open(`VQHome.html${location.search}`);
    else showAlert('Login Error');
  });
}

Object.assign(globalThis, { afterLogin, doLogin });
