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

/** Older scripts send changes without saying so. The answer to one tells what has become of it, and has no records. */
export const tellsOfChange = (answer: unknown): boolean =>
  isObject(answer) &&
  !Object.hasOwn(answer, 'response') &&
  ['OD_STATUS', 'STATUS', 'REPLY_TYPE', 'responseCode', 'success'].some((name) =>
    Object.hasOwn(answer, name),
  );
