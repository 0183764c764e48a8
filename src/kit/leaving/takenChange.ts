import { isSessionExpired, serverError } from '#core/server/answerChecks';
import { outcomeOfRecord } from '#core/server/outcome';
import { isEmpty, isObject } from '#core/values/kinds';

/** The ways in which the answers to business code say what has become of a change. */
interface Answer {
  OD_STATUS?: string;
  STATUS?: string;
  REPLY_TYPE?: string;
  responseCode?: string;
}

/** Tells whether the server has taken a change. A request without an answer passes itself. */
export function isTaken(answer: unknown): boolean {
  if (!isObject(answer) || isEmpty(answer) || answer instanceof XMLHttpRequest) return false;
  if (serverError(answer) || isSessionExpired(answer)) return false;
  const { OD_STATUS, STATUS, REPLY_TYPE = STATUS, responseCode = OD_STATUS } = answer as Answer;
  return outcomeOfRecord({ ...answer, REPLY_TYPE, responseCode }) === 'done';
}

const codes = ['OD_STATUS', 'STATUS', 'REPLY_TYPE', 'responseCode'];

/** An answer with nothing but these brings no data. */
const remarks = ['success', 'message', 'HEADER_VALUE'];

/**
 * Older scripts send changes without saying so. The answer to one tells what has become of it, and has no records. Many
 * answers to a lookup have `success`, too, but beside what was looked up.
 */
export function tellsOfChange(answer: unknown): boolean {
  if (!isObject(answer) || Object.hasOwn(answer, 'response')) return false;
  const names = Object.keys(answer);
  if (names.some((name) => codes.includes(name))) return true;
  const isBare = names.every((name) => remarks.includes(name));
  return names.includes('success') && (isBare || !isTaken(answer));
}
