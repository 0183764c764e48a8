import type { FormContainer } from '../contract/container';
import type { FormManager } from '../manager/formManager';
import { isLeft } from '../submission/standingForms';
import type { UploadSettings } from '../uploads/uploadPanels';
import { whenAnswered } from './cancelQuestion';
import { type OpenContainer, stateOf } from './openContainers';

/** Nobody reads a preview in less, in milliseconds. */
const shortestReading = 500;

const holds = new WeakMap<FormContainer, Set<object>>();

export const areButtonsHeld = (container?: FormContainer): boolean =>
  Boolean(container && holds.get(container)?.size);

/**
 * Disables a container's buttons. The returned function ends that. The buttons are enabled again
 * only after the last such call has ended, so one step can follow another without a gap.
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
 * Call this when a container has opened whose values the user is to confirm. It may open under the finger of somebody who
 * presses the button of the form once more, so its own buttons wait for a moment.
 */
export function letRead({ container, lifetime }: OpenContainer): void {
  const timer = setTimeout(holdButtons(container), shortestReading);
  lifetime.own(() => clearTimeout(timer));
}

/**
 * Uploads the form's waiting files while the buttons are disabled. `next` runs only if all files
 * have been stored and the user has not closed the form. If they are asked about that just then, it waits for the answer.
 */
export function uploadFirst(
  form: FormManager,
  container: FormContainer | undefined,
  next: () => void,
  settings?: UploadSettings,
): void {
  const release = holdButtons(container);
  const goOn = () => {
    try {
      if (!isLeft(form)) next();
    } finally {
      release();
    }
  };
  form.uploadFile('state', () => whenAnswered(goOn), release, settings);
}
