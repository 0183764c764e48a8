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
  extraParams?: FormConfig['extraParams'],
  moduleKeys = ['FORM_CONTAINER', 'WSPACE_PREF_FORMS'],
): void {
  const open = (form: FormManager) =>
    WUXFORMCONTAINER?.getWindowByFormObj(form, containerId, undefined, () => form.destroy());
  withForm({ formId, extraParams }, moduleKeys, open);
}
