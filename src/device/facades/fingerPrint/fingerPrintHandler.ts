import { container, type Fail, type Ok } from '../../container/container';
import { DeviceHandler } from '../deviceHandler';
import { isIos } from '../platform';
import { type FingerprintCheck, type FingerprintOperations, fingerPrint } from './fingerPrint';

function authenticateOnIos(
  { popupMessage, buttonLabel }: FingerprintCheck,
  success: Ok<unknown>,
  error: Fail,
): void {
  const service = container.iosFingerprint;
  service?.isAvailable(
    () => {
      if (buttonLabel === undefined || buttonLabel === null) {
        service.verify(popupMessage, success, error);
      } else service.verifyWithFallback(popupMessage, buttonLabel, success, error);
    },
    (reason) => error((reason as { localizedDescription: string }).localizedDescription),
  );
}

function authenticateOnAndroid(
  { clientId, clientSecret }: FingerprintCheck,
  success: Ok<unknown>,
  error: Fail,
): void {
  const service = container.androidFingerprint;
  service?.isAvailable(({ isAvailable, hasEnrolledFingerprints }) => {
    if (!isAvailable) error('fingerprint Functionailty not available on the device');
    else if (!hasEnrolledFingerprints) {
      error('Fingerprint auth available, but no fingerprint registered on the device');
    } else {
      service.show(
        clientId,
        clientSecret,
        (result) => {
          if (result?.withFingerprint || result?.withPassword) success(result);
          else error(result);
        },
        error,
      );
    }
  }, error);
}

export class HybridFingerPrintHandler extends DeviceHandler implements FingerprintOperations {
  isAvailable(success: Ok<unknown>, error: Fail): void {
    const service = isIos() ? container.iosFingerprint : container.androidFingerprint;
    service?.isAvailable(success, error);
  }

  authenticate(check: FingerprintCheck, success: Ok<unknown>, error: Fail): void {
    const authenticate = isIos() ? authenticateOnIos : authenticateOnAndroid;
    authenticate(check, success.bind(fingerPrint), error.bind(fingerPrint));
  }
}
