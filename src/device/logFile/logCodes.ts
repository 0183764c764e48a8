import { encode } from '#core/values/encoding';
import { format } from '#core/values/format';

const texts = {
  APP_STARTED: 'VQM_0_0_1: APP STARTED',
  APP_MINIMISED: 'VQM_0_0_2',
  LOGGED_IN: 'VQM_0_0_3: User {0} Logged In',
  LOGGED_OUT: 'VQM_0_0_4: User {0} Logged Out',
  OFFLINE_LOGIN: 'VQM_0_0_5: User {0} Logged In Offline Mode',
  LOGIN_ERROR: 'VQM_0_0_6: Login Error - {0}',
  SECURITY_ERROR: 'VQM_0_0_7: Security Error - {0}',
  SECURITY_OK: 'VQM_0_0_8: Security OK',
  NETWORK_ERROR: 'VQM_0_0_9: Network Error',
  PHONE_BACK_PRESSED: "VQM_0_0_10: Phone's Back Button Pressed",
  APP_LOGOUT_PROMPT: 'VQM_0_0_11: Logout Prompt Shown to User',
};

export type LogCode = keyof typeof texts;

/**
 * The value of each constant is its own name, so that the compiler checks the caller's spelling.
 */
export const VQM_LOG_CONSTANTS = Object.fromEntries(
  Object.keys(texts).map((name) => [name, name]),
) as { [Code in LogCode]: Code };

/** Any other code returns the default text. */
export const logText = (code: LogCode | '', parameters: unknown[]): string =>
  Object.hasOwn(texts, code)
    ? format(texts[code as LogCode], ...parameters.map(encode))
    : 'VQM_1_1_1';
