import { takeStep } from '#core/leaving/leaving';
import type { ViewSlot } from './headerTypes';

/**
 * Runs a step that ends what stands in place of a widget's view, at once or when the user agrees to lose what they have
 * entered there. Returns whether it has run at once.
 */
export function leaveSubstitutes(slot: ViewSlot | undefined, step: () => void): boolean {
  let hasRun = false;
  let go = () => {
    hasRun = true;
    step();
  };
  for (const item of slot?.items ?? []) {
    // The view itself stays below, with all that the user has entered there.
    if (item === slot?.renderer || !item.element) continue;
    const next = go;
    go = () => takeStep(next, item.element);
  }
  go();
  return hasRun;
}
