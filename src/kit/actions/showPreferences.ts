/*
 * Sets `vq.showPreferences`, which opens the preferences form with its two modules and no extra
 * parameters.
 */
import { vq } from '#core/root';
import type { FormConfig } from '#forms/manager/formConfig';
import type { FormManager } from '#forms/manager/formManager';
import { withForm } from '../launching/withForm';

declare global {
  interface VqRoot {
    showPreferences: () => void;
  }
}

const formId = 'UPDATE_PREF_FORM';
const containerId = 'UPDATE_PREF_FORM_CONTAINER';

/** Opens the form with the user's preferences. */
export function openPreferences(
  moduleKeys: string[],
  extraParams?: FormConfig['extraParams'],
): void {
  // Runs when `withForm` hands over the form, so the container is looked up then and not at
  // import; while it is undefined, no window opens.
  const open = (form: FormManager) =>
    WUXFORMCONTAINER?.getWindowByFormObj(form, containerId, undefined, () => form.destroy());
  withForm({ formId, extraParams }, moduleKeys, open);
}

vq.showPreferences = () => openPreferences(['FORM_CONTAINER', 'WSPACE_PREF_FORMS']);
