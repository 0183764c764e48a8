/*
 * Defines the form for a bank guarantee and the widget around it. The form has two columns, in
 * which the upload and its button take the full width. The order screens register both, and the
 * market forms show the same widget in a tab, so a change of the fields reaches both places.
 */
import { buttonRow, form, item, mandatory } from '../../builders/forms';
import { formWidget } from '../../builders/widgets';

const wide = { colSpan: '2' };

/**
 * Builds a required text of at most 60 characters, for the reference and the names of the bank.
 */
const named = (id: string) => mandatory(id, 'TEXT', { maxLength: '60' });

/** The form in which the seller proves the bank guarantee of a contract. The app opens it in a window. */
export const guaranteeForm = form(
  'EPBG_DETAILS_FORM',
  [
    named('EPBG_REF_NUMBER'),
    named('EPBG_ISSUING_BANK_NAME'),
    named('EPBG_ISSUING_BANK_BRANCH'),
    mandatory('EPBG_ISSUING_BANK_IFSC', 'TEXT', { vType: 'ALPHANUMERIC' }),
    named('EPBG_ISSUING_BANK_MANAGER_NAME'),
    mandatory('EPBG_ISSUING_BANK_MANAGER_EMAIL', 'TEXT', { vType: 'EMAIL', maxLength: '60' }),
    item('EPBG_DOCUMENT', 'UPLOADPANEL', { uploadFileFormats: 'pdf,jpg,png', ...wide }),
    item('UPLOAD_EPBG_BUTTON', 'BUTTON', { hideLabel: 'Y', ...wide }),
    item('INCIDENT_PAGE_CODE', 'HIDDEN'),
    item('CONTRACT_NO', 'HIDDEN'),
    buttonRow('EPBG_BUTTONS', ['CANCEL_EPBG_BTN', 'PROCESS_EPBG_BTN'], 'PROCESS_EPBG_BTN'),
  ],
  { totalColumns: '2' },
);

export const guaranteeFormWidget = formWidget('EPBG_DETAILS_APP', guaranteeForm);
