/*
 * Asks for the preferences form and its modules and, once called back, shows the form in a window,
 * handing over a callback that destroys the form.
 */
import type { FormConfig } from '#forms/manager/formConfig';
import { withContainedForm } from '../launching/withForm';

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
  withContainedForm({ formId, extraParams }, moduleKeys, (form, containers) =>
    containers.getWindowByFormObj(form, containerId, undefined, () => form.destroy()),
  );
}
