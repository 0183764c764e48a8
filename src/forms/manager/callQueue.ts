import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { isArray } from '#core/values/kinds';
import type { LiveForm } from './liveForm';
import { isUndrawn } from './undrawnFields';

export interface WaitingCall {
  fn: Listener;
  scope: unknown;
  args: unknown[];
}

/**
 * Runs the queued calls, from the oldest to the newest. If one throws, the later ones still run.
 */
export function replay(queue: WaitingCall[], form: Pick<LiveForm, 'hasWrapperEnded'>): void {
  for (const { fn, scope, args } of queue.splice(0)) {
    if (!form.hasWrapperEnded) runSafely(() => fn.apply(scope, args));
  }
}

type Action<Given extends unknown[], Result> = (form: LiveForm, ...given: Given) => Result;
type Operation<Given extends unknown[], Result> = (...given: Given) => Result | undefined;

/** Creates an operation that never waits. After the form has left the screen, it does nothing. */
export function atOnce<Given extends unknown[], Result>(
  act: Action<Given, Result>,
): Operation<Given, Result> {
  return function (this: LiveForm, ...given) {
    return this.hasWrapperEnded ? undefined : act(this, ...given);
  };
}

/**
 * Creates an operation that waits in the queue until the form is drawn. It returns undefined then.
 */
export function queued<Given extends unknown[], Result>(
  act: Action<Given, Result>,
): Operation<Given, Result> {
  const operation = atOnce((form, ...given: Given): Result | undefined => {
    if (form.formPanelRendered) return act(form, ...given);
    form.add_to_queue(operation, form, given);
  });
  return operation;
}

/**
 * Code may change the same fields at each entry of the user, and a tab may never open. Only the last
 * of several equal calls has to wait.
 */
function dropSameCall({ func_queue: queue }: LiveForm, fn: Listener, args: unknown[]): void {
  const isSame = (call: WaitingCall) =>
    call.fn === fn &&
    call.args.length === args.length &&
    args.every((value, index) => value === call.args[index]);
  const position = queue.findIndex(isSame);
  if (position >= 0) queue.splice(position, 1);
}

/**
 * Creates an operation that changes a field. It also waits as long as the field alone is not drawn
 * yet, and its effect must outlast any later drawing.
 */
export function queuedForField<Given extends unknown[], Result>(
  act: Action<[itemId: string, ...Given], Result>,
): Operation<[itemId: string, ...Given], Result> {
  const operation = queued((form, itemId: string, ...given: Given): Result | undefined => {
    if (isUndrawn(form, itemId)) {
      const args = [itemId, ...given];
      dropSameCall(form, operation, args);
      form.add_to_queue(operation, form, args);
      return undefined;
    }
    form.changedFields.add(itemId);
    return act(form, itemId, ...given);
  });
  return operation;
}

/** Creates an operation for a list of item ids, which queues one call for each id. */
export function queuedPerId<Given extends unknown[]>(
  act: (form: LiveForm, itemId: string, ...given: Given) => void,
): Operation<[itemIds: string[], ...Given], void> {
  const operation = queuedForField<Given, void>(act);
  return atOnce((form, itemIds: string[], ...given: Given) => {
    if (!isArray(itemIds)) return;
    for (const itemId of itemIds) operation.call(form, itemId, ...given);
  });
}
