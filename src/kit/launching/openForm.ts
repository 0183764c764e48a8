import type { FormManager } from '#forms/manager/formManager';
import { missingStep } from '../windows/missingStep';
import type { Launch } from './launch';
import { withForm } from './withForm';

function placeForm(manager: FormManager, containerId: string, launch: Launch): void {
  const containers = globalThis.WUXFORMCONTAINER;
  if (!containers) {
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
