import type { FormContainer } from '../contract/container';
import type { FormManager } from '../manager/formManager';
import { stateOf } from './openContainers';

const holds = new WeakMap<FormContainer, Set<object>>();

export const areButtonsHeld = (container?: FormContainer): boolean =>
  Boolean(container && holds.get(container)?.size);

/**
 * Disables a container's buttons and returns the function that ends this hold. The buttons come back
 * with the end of the last hold, so one step can hand over to the next without a gap.
 */
export function holdButtons(container?: FormContainer): () => void {
  if (!container) return () => {};
  const current = holds.get(container) ?? new Set();
  holds.set(container, current);
  const enable = (isEnabled: boolean) => stateOf(container)?.container.enableActionBtns(isEnabled);
  const release = () => {
    if (current.delete(release) && current.size === 0) enable(true);
  };
  if (current.size === 0) enable(false);
  current.add(release);
  return release;
}

/**
 * Uploads the form's waiting files while the buttons are held. `next` runs only when all of them are
 * stored, and not for a form that the user has closed meanwhile.
 */
export function uploadFirst(
  form: FormManager,
  container: FormContainer | undefined,
  next: () => void,
): void {
  const release = holdButtons(container);
  const goOn = () => {
    try {
      if (!form.hasEnded) next();
    } finally {
      release();
    }
  };
  form.uploadFile('state', goOn, release);
}
