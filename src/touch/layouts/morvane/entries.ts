import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { withForm } from '#kit/launching/withForm';
import { showClosable, type TouchDialogConfig } from './dialogs';

const addContact = { formId: 'INITIAL_FORM', dialogId: 'addContact', title: 'Add Contact' };

type FormEntry = Omit<TouchDialogConfig, 'dialogType' | 'message'> & {
  formId: string;
  dialogType?: string;
};

const forms: Record<string, FormEntry> = {
  form1: addContact,
  form2: { formId: 'WUX_FILTER_FORM', dialogId: 'filterForm', title: 'Filter' },
  form3: { ...addContact, cssClass: 'dddddd', dialogWidth: '200px', dialogHeight: '300px' },
  form4: {
    ...addContact,
    dialogType: 'WINDOW',
    cssClass: 'fullWidth',
    dialogFitTOthePage: true,
  },
  com: addContact,
};

const messages: Record<string, Pick<TouchDialogConfig, 'dialogType' | 'title'> & { text: string }> =
  {
    confirm: { dialogType: 'CONFIRMATION', title: 'Confirm', text: 'Do you want to confirm?' },
    warning: { dialogType: 'WARNING', title: 'Warning', text: 'Do you want to confirm?' },
    error: { dialogType: 'ERROR', title: 'Error', text: 'System error occur' },
    message: { dialogType: 'MESSAGE', title: 'Message', text: 'Message Text' },
  };

function showForm({ formId, ...settings }: FormEntry, transition?: string): void {
  const show = (form: FormManager) => {
    const message = form.getFormView();
    showClosable({ dialogType: 'FORM', cssClass: '', ...settings, message, transition });
    // The form ends with its view, whichever way the user closes that.
    $(message).on('destroyed', () => form.destroy());
  };
  withForm(formId, ['FORM_CONTAINER'], show, true);
}

/** Shows what an entry of the footer stands for, by its class. */
export function openEntry({ className, dataset }: HTMLElement): void {
  const form = forms[className];
  if (form) showForm(form, dataset.transition);
  const shown = messages[className];
  if (!shown) return;
  const { text, ...settings } = shown;
  const message = `<div style="padding: 3px"><div style="padding: 3px">${text}</div></div>`;
  showClosable({ ...settings, message, cls: 'portal_pos_btn' });
}
