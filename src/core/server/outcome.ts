import { isEmpty, isObject } from '../values/kinds';

/** What became of a request that changes something on the server. */
export type Outcome = 'done' | 'refused' | 'unknown';

/** What an answer says. Each kind of answer has its own names for these. */
interface Verdict {
  /** For example "SUCCESS" or "FAIL", in any letter case, or a flag such as "true". */
  code?: unknown;
  /** The server's reason for a refusal. */
  reason?: unknown;
}

/** Only an answer that says something is a refusal. An empty one leaves open what the server did. */
export function outcomeOf({ code, reason }: Verdict): Outcome {
  if (/^(success|true|y)$/i.test(String(code))) return 'done';
  return isEmpty(code) && isEmpty(reason) ? 'unknown' : 'refused';
}

/**
 * Judges an answer whose success may lack a code: any field is enough, unless one names a refusal.
 */
export function outcomeOfRecord(answer: unknown): Outcome {
  if (!isObject(answer) || isEmpty(answer)) return 'unknown';
  const { REPLY_TYPE, responseCode, success } = answer;
  const isRefusal = /^(failure|error)$/i.test(String(REPLY_TYPE)) || String(success) === 'false';
  return outcomeOf({ code: isRefusal ? 'FAIL' : responseCode || 'SUCCESS' });
}

/**
 * Returns what became of a request without a readable answer. The server has done nothing if the
 * request was never sent, or if the status says that the request itself was wrong.
 */
export function outcomeOfFailure({
  status,
  readyState,
}: Pick<XMLHttpRequest, 'status' | 'readyState'>): Outcome {
  const isWrong = status >= 400 && status <= 499;
  return readyState === 0 || isWrong ? 'refused' : 'unknown';
}
