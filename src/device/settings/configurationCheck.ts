import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { getServerProtocol } from './serverAddress';
import { getCertficateFingerprint, getHybridAjaxInd } from './settings';

/** The results of the last check. A failed key exchange with the certificate check counts too. */
export const configuration = {
  isConfigValid: true,
  keyExchangeValid: true,
  /** The message for the user if one of the two checks has failed. */
  appValidationError: '',
  /** "SHA1" or "SHA256", depending on the first fingerprint. */
  fingerprintType: '',
};

export const isSHA1 = (text: string): boolean => /^[0-9a-f]{40}$/i.test(text);
export const isSHA256 = (text: string): boolean => /^[0-9a-f]{64}$/i.test(text);

function refuse(message: string): void {
  configuration.isConfigValid = false;
  configuration.appValidationError = message;
}

/**
 * Returns whether the app may sign on with its settings. If not, `appValidationError` holds the
 * reason.
 */
export function validateAppConfiguration(): boolean {
  configuration.isConfigValid = true;
  if (getHybridAjaxInd() === 'true') {
    const fingerprints = getCertficateFingerprint();
    if (!configuration.keyExchangeValid) refuse(configuration.appValidationError);
    else if (getServerProtocol() !== 'https:') {
      refuse('Please make sure given url is ssl enabled!');
    } else if (fingerprints.length === 0) refuse('Please make sure fingerprint present !');
    else if (!areFingerprints(fingerprints)) return false;
  }
  const phone = VarnelDeviceManager.getInstance();
  if (phone.getPlatform() === 'Android' && !phone.getDeviceID()) {
    refuse('Please enable the Telephone Permission and Restart the App Again!');
  }
  return configuration.isConfigValid;
}

/**
 * Returns false as soon as one of the texts is not a fingerprint. A fingerprint of another type
 * only makes the check fail.
 */
function areFingerprints(fingerprints: string[]): boolean {
  configuration.fingerprintType = '';
  for (const fingerprint of fingerprints) {
    if (!isSHA1(fingerprint) && !isSHA256(fingerprint)) {
      refuse(`Invalid fingerprint ${fingerprint}`);
      return false;
    }
    const type = isSHA1(fingerprint) ? 'SHA1' : 'SHA256';
    configuration.fingerprintType ||= type;
    if (type !== configuration.fingerprintType) {
      refuse(
        `All fingerprints must be of the same type. Fingerprint ${fingerprint} is not ${configuration.fingerprintType}`,
      );
    }
  }
  return true;
}
