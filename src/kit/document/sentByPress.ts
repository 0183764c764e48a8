import { Filters } from '#core/server/filterChain';
import type { PreparedRequest } from '#core/server/requestConfig';
import { isTaken } from './takenChange';

/** What a press has sent, without the requests that have saved nothing. */
interface Press {
  requests: Set<PreparedRequest>;
  takeBack: (() => void)[];
}

/** The press that is being handled. */
let current: Press | undefined;
const presses = new WeakMap<PreparedRequest, Press>();

/** Records and metadata come in a member of their own, and what has become of a change stands beside that. */
const hasSaved = (answer: unknown): boolean =>
  isTaken(answer) && !Object.hasOwn(answer as object, 'response');

Filters.register('ajax', () => ({
  name: 'entries',
  before(request) {
    // These open a widget or a window.
    if (!current || /^(INIT|GET)_/.test(String(request.params.INPUT_ACTION))) return;
    current.requests.add(request);
    presses.set(request, current);
  },
  after({ resp }, request) {
    const press = presses.get(request);
    if (!press?.requests.has(request) || hasSaved(resp)) return;
    press.requests.delete(request);
    // One that only looks something up says nothing about a change beside it.
    if (press.requests.size > 0 && isTaken(resp)) return;
    for (const takeBack of press.takeBack.splice(0)) takeBack();
  },
}));

/**
 * Calls back if the press that is being handled sends something that may be a change. What the callback returns runs if
 * the answers say that nothing has been saved.
 */
export function whenSent(sent: () => (() => void) | undefined): void {
  current ??= { requests: new Set(), takeBack: [] };
  const press = current;
  setTimeout(() => {
    if (current === press) current = undefined;
    const takeBack = press.requests.size > 0 ? sent() : undefined;
    if (takeBack) press.takeBack.push(takeBack);
  });
}
