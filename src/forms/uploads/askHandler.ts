import { runSafely } from '#core/log/runSafely';
import type { FormManager } from '../manager/formManager';

/**
 * Runs the form's handler for an event of an upload panel, and returns its result. The handler gets
 * neither the event's name nor the row. Its exceptions are logged, because they must not stop an
 * upload.
 */
export function askHandler(
  manager: FormManager,
  event: string,
  itemId: string | undefined,
  values: unknown[],
): unknown {
  const entry = manager.register[`${event}|${itemId}`];
  return runSafely(() => entry?.handler.call(entry.mScope, manager, itemId, ...values));
}
