import type { Launch } from './launch';
import { withForm } from './withForm';

/** The container decides between a window and a place in the page. */
export function openInContainer(formId: string, containerId: string, launch: Launch): void {
  withForm(formId, ['FORM_CONTAINER'], (manager) => {
    WUXFORMCONTAINER?.setCustomTitle(manager.formTitle);
    WUXFORMCONTAINER?.getWindowByFormObj(manager, containerId, launch, () => manager.destroy());
  });
}
