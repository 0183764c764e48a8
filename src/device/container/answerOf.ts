import { withinLoadLimit } from '#core/startup/loadLimit';
import type { Fail, Ok } from './container';

/** A phone answers within milliseconds, unless it has lost the call. */
const answerLimit = 5000;

/**
 * Converts a call of the phone to a promise. The phone may never answer, and after the limit that
 * counts as a failure. Calls that open a window have no limit, since the user may be busy in it.
 */
export const answerOf = <T>(
  call: (ok: Ok<T>, fail: Fail) => void,
  limit = answerLimit,
): Promise<T> => withinLoadLimit(new Promise<T>(call), limit);
