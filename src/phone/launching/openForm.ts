/*
 * Opens a form inside a form container. withForm gets the form manager by its id, and placeForm
 * hands it to the global WUXFORMCONTAINER, which must exist by then.
 */
import { LOGGER } from '#core/log/logger';
import { type FormManager, withForm } from '#kit/actions/forms';
import type { Launch } from '#kit/launching/launch';
import { missingStep } from '#kit/windows/missingStep';
import { modalManager } from '../windows/modalManager';

function placeForm(manager: FormManager, containerId: string, launch: Launch): void {
  const containers = globalThis.WUXFORMCONTAINER;
  if (!containers) {
    // Without the container the form is not shown, and missingStep gets its name.
    missingStep('WUXFORMCONTAINER');
    return;
  }
  containers.setCustomTitle(manager.formTitle);
  containers.getWindowByFormObj(manager, containerId, launch);
}

/** The container decides between a window and a place in the page. */
export function openInContainer(formId: string, containerId: string, launch: Launch): void {
  withForm(formId, ['FORM_CONTAINER'], (manager) => placeForm(manager, containerId, launch));
}

export function displayFormInAWindow(
  formId?: string,
  containerId?: string,
  launch: Launch = {},
): void {
  LOGGER.info('Form WINDOW');
  if (launch.closePrevModal) modalManager.closeModalWindow();
  // With either id missing or empty nothing opens, but closePrevModal has already taken effect.
  if (formId && containerId) openInContainer(formId, containerId, launch);
}
