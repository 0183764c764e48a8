import { runSafely } from '#core/log/runSafely';
import type { FormManager } from '../manager/formManager';

/**
 * Runs the form's handler for an event of an upload panel, and returns its answer. The handler gets neither
 * the event's name nor the row. What it throws is logged, since it must not hold up an upload.
 */
export function askHandler(
  manager: FormManager,
  event: string,
  itemId: string | undefined,
  values: unknown[],
): unknown {
  const entry = manager.register[`${event}|${itemId}`];
  let answer: unknown;
  runSafely(() => {
    answer = entry?.handler.call(entry.mScope, manager, itemId, ...values);
  });
  return answer;
}
