import { buttonRow, form, formContainer, item, mandatory } from '../../builders/forms';

const shown = ['SERIAL_NO', 'INVOICE_NO'].map((id) => item(id, 'DISPLAYFIELD'));

/** Takes the day on which a dispatch has arrived. */
const consignmentForm = form('CONSIGNMENT_DETAILS_FORM', [
  ...shown,
  item('shipment_number', 'HIDDEN'),
  mandatory('DELIVERY_DATE', 'DATE'),
  buttonRow('DELIVERY_BUTTONS', ['UPDATE_PPOD_BTN', 'UPDATE_POD_BTN'], 'UPDATE_POD_BTN'),
]);

const invoiceDetailsForm = form('INVOICE_DETAILS_FORM', shown);

export const deliveryForms = [consignmentForm, invoiceDetailsForm];

export const deliveryContainers = [
  formContainer('CONSIGNMENT_DETAILS_CONT', consignmentForm),
  formContainer('INVOICE_DETAILS_CONT', invoiceDetailsForm),
];
