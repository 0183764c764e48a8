import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { isArray } from '#core/values/kinds';
import type { LiveForm } from './liveForm';

export interface WaitingCall {
  fn: Listener;
  scope: unknown;
  args: unknown[];
}

/** Empties the queue, oldest call first. A call that throws does not take the later ones with it. */
export function replay(queue: WaitingCall[], form: Pick<LiveForm, 'hasWrapperEnded'>): void {
  for (const { fn, scope, args } of queue.splice(0)) {
    if (!form.hasWrapperEnded) runSafely(() => fn.apply(scope, args));
  }
}

type Action<Given extends unknown[], Result> = (form: LiveForm, ...given: Given) => Result;
type Operation<Given extends unknown[], Result> = (...given: Given) => Result | undefined;

/** Makes an operation that never waits. It does nothing once the form has left the screen. */
export function atOnce<Given extends unknown[], Result>(
  act: Action<Given, Result>,
): Operation<Given, Result> {
  return function (this: LiveForm, ...given) {
    return this.hasWrapperEnded ? undefined : act(this, ...given);
  };
}

/** Makes an operation that waits in the queue until the form is drawn, and returns nothing then. */
export function queued<Given extends unknown[], Result>(
  act: Action<Given, Result>,
): Operation<Given, Result> {
  const operation = atOnce((form, ...given: Given): Result | undefined => {
    if (form.formPanelRendered) return act(form, ...given);
    form.add_to_queue(operation, form, given);
  });
  return operation;
}

/** Makes an operation on a list of item ids, which queues one call for each id. */
export function queuedPerId<Given extends unknown[]>(
  act: (form: LiveForm, itemId: string, ...given: Given) => void,
): Operation<[itemIds: string[], ...Given], void> {
  const operation = queued(act);
  return atOnce((form, itemIds: string[], ...given: Given) => {
    if (!isArray(itemIds)) return;
    for (const itemId of itemIds) operation.call(form, itemId, ...given);
  });
}
