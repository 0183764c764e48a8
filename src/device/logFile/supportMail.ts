import { frameworkText } from '#core/texts/frameworkText';
import { answerOf } from '../container/answerOf';
import { container } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { showAlert } from '../lifeCycle/nativeDialogs';
import { getSupportMailId } from '../settings/settings';
import { logFileAddress } from './logFile';

/** Calls back with the details of the app and the phone that the support staff need. */
export function getAppInfoAsString(callback: (text: string) => void): void {
  const phone = VarnelDeviceManager.getInstance();
  const lines = [
    `App Name :${phone.getAppName()}`,
    `App Version :${phone.getAppVersion()}`,
    `Device ID :${phone.getDeviceID()}`,
    `Platform :${phone.getPlatform()}`,
    `OS Version :${phone.getOSVersion()}`,
    `Manufacturer :${phone.getManufacturer()}`,
    `Model :${phone.getModel()}`,
    `Resolution :${phone.getResolution()}`,
  ];
  const finish = (rooted: string) => callback([...lines, `Rooted :${rooted}`].join('\n'));
  if (!container.hybrid) finish('');
  else {
    answerOf<boolean>((ok) => container.hybrid?.isRooted(ok)).then(
      (isRooted) => finish(isRooted ? 'Yes' : 'No'),
      () => finish(''),
    );
  }
}

/**
 * Opens a mail with the log. The callback gets the result, because only a sent log may be deleted.
 */
export function sendLogs(
  done: (outcome: 'sent' | 'cancelled' | undefined) => void = () => {},
): void {
  const send = (summary: string) => {
    const log = logFileAddress();
    const letter = {
      to: getSupportMailId(),
      attachments: log ? [log] : [],
      subject: `VQ Logs - ${VarnelDeviceManager.getInstance().getDeviceID()}`,
      body: `${summary}\n \n Please find the logs`,
    };
    container.mail?.open(letter, done);
  };
  const start = (canSend: boolean) => {
    if (canSend) getAppInfoAsString(send);
    else showAlert(frameworkText('ERR_NO_MAIL_APP', 'Please configure Mail in your Mobile'));
  };
  answerOf<boolean>((ok) => (container.mail ? container.mail.canSend(ok) : ok(false))).then(
    start,
    () => start(false),
  );
}
