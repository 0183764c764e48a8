import { decode } from '#core/values/encoding';

/** The message of a failed login for the user, and another one for the log if that differs. */
export interface Refusal {
  message: string;
  title?: string;
  reason?: string;
}

interface ServerError {
  ERROR_MESSAGE?: string;
  ERROR_JSON?: { STATUS?: string; MESSAGE?: string };
}

export const loginFailure = 'Login Failure';

/**
 * No field names the kind of an answer, so the words in it decide. Errors come first. The server
 * may also ask for a different step than the login, which the app does not support.
 */
export function readLoginAnswer(text: string, status: number): Refusal | 'SUCCESS' | 'OTHER_STEP' {
  if (text === '') return { message: loginFailure };
  const answer = parse(text);
  const { ERROR_MESSAGE, ERROR_JSON }: ServerError = (Array.isArray(answer) && answer[0]) || {};
  if (text.includes('ERROR_MESSAGE')) return refusal(ERROR_MESSAGE);
  if (text.includes('ERROR_JSON')) {
    const isRefused = ERROR_JSON?.STATUS === 'INACTIVE' || ERROR_JSON?.STATUS === 'FAILURE';
    return isRefused ? refusal(ERROR_JSON.MESSAGE) : 'OTHER_STEP';
  }
  if (status === 200 && holdsSuccess(answer)) return 'SUCCESS';
  return { ...refusal('Login invalid'), reason: 'Invalid Response' };
}

const refusal = (message = ''): Refusal => ({ message, title: loginFailure });

function parse(text: string): unknown {
  try {
    return decode(text);
  } catch {
    return undefined;
  }
}

/** A word like "UNSUCCESSFUL" does not count as a success. */
const holdsSuccess = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some(holdsSuccess)
    : value === 'SUCCESS';
