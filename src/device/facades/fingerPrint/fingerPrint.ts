import { vq } from '#core/root';
import type { Fail, Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvUtil {
    fingerPrint: typeof fingerPrint;
  }
}

export interface FingerprintCheck {
  popupMessage: string;
  /** iOS: the button for the device password. Without a label, there is no button. */
  buttonLabel?: string | null;
  /** Android: the name of the app's key in the key store. */
  clientId: string;
  /** Android: encrypts the token of a successful check. */
  clientSecret: string;
}

export interface FingerprintOperations {
  isAvailable(success: Ok<unknown>, error: Fail): void;
  authenticate(check: FingerprintCheck, success: Ok<unknown>, error: Fail): void;
}

/** Checks the user's fingerprint, or instead of it the device password. */
export const fingerPrint = createFacade<FingerprintOperations>('fingerPrint', {
  isAvailable: {},
  authenticate: {},
});

vq.env.util.fingerPrint = fingerPrint;
