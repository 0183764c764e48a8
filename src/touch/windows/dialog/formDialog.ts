import { $ } from '#kit/document/jquery';
import { withForm } from '#kit/launching/withForm';
import { Dialog, type DialogSettings } from './dialog';

/** Shows a form in a dialog of its own. However the user closes the dialog, the form ends with it. */
export function openFormDialog(formId: string, settings: DialogSettings): void {
  withForm(formId, ['FORM_CONTAINER'], (form) => {
    const message = form.getFormView();
    $(message).on('destroyed', () => form.destroy());
    new Dialog({ ...settings, message }).show();
  });
}
