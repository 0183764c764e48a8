import { buttonRow, form, formContainer, item, mandatory } from '../../builders/forms';

const invoice = [item('SERIAL_NO', 'HIDDEN'), item('INVOICE_NO', 'TEXT', { editableInd: 'N' })];

/** The form for the day on which a dispatch has arrived. */
const consignmentForm = form('CONSIGNMENT_DETAILS_FORM', [
  ...invoice,
  item('shipment_number', 'HIDDEN'),
  mandatory('DELIVERY_DATE', 'DATE'),
  // The server records each delivery as complete, so the form offers no delivery in part.
  buttonRow('DELIVERY_BUTTONS', ['UPDATE_POD_BTN'], 'UPDATE_POD_BTN'),
]);

const invoiceDetailsForm = form('INVOICE_DETAILS_FORM', invoice);

export const deliveryForms = [consignmentForm, invoiceDetailsForm];

export const deliveryContainers = [
  formContainer('CONSIGNMENT_DETAILS_CONT', consignmentForm),
  formContainer('INVOICE_DETAILS_CONT', invoiceDetailsForm),
];
