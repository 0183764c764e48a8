import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile, withoutHeader } from '../../builders/screenTemplates';
import { button, formWidget, type Widget, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { invoiceForm } from './invoiceForm';

const rowTemplate = 'services/View_Service_Invoice_Details_Template';

/** The row template reads cells by their index, so this order is a contract with it. */
const columnIds =
  'ServiceName consigneeName billingCycleId statusCaption noData billingCycleName wfStatus';

const billingCycles: Widget = {
  ...plainList(
    'ZAV_SERVICE_INVOICE_DETAILS_APP',
    columnIds.split(' ').map((id) => plainColumn(id)),
    // The app asks for the cycles by an operation of their own.
    undefined,
    {
      VIEW_ID: 'ZAV_SERVICE_INVOICE_DETAILS_VIEW',
      TEMPLATE_ID: rowTemplate,
      TEMPLATE_CONFIG: templateFile(rowTemplate),
      FLD_RECORDS_PER_PAGE: '500',
    },
  ),
  ...withoutHeader,
};

const invoice: Widget = {
  ...formWidget('SERVICE_INVOICE_FORM_APP', invoiceForm, { VIEW_ID: 'SERVICE_INVOICE_FORM_VIEW' }),
  ...withoutHeader,
};

/** The app opens it in a window, and puts the preview into it. */
const preview = widget('SERVICE_INVOICE_PREV_IFRAME_APP', 'EMPTY', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_INVOICE_PREV_IFRAME_APP',
    FLD_TOOLS_LIST: '',
    FLD_BBAR_BUTTONS: {
      POSITIVE_BUTTONS: [button('PROCESS_BTN')],
      NEGATIVE_BUTTONS: [button('CANCEL_BTN')],
    },
  },
});

export const invoiceWidgets = [billingCycles, invoice, preview];

export const invoiceWorkspaces = [
  workspace('ZAV_SERVICE_INVOICE_DETAILS_WS', [
    layout('ZAV_SERVICE_INVOICE_DETAILS_SWS', [billingCycles], {
      LAYOUT_DISPLAY_NM: 'LBL_ZAV_SERVICE_INVOICE_DETAILS_WS',
    }),
  ]),
  workspace('ZAV_SERVICE_INVOICE_SUMMARY', [
    layout('ZAV_SERVICE_INVOICE_SUM_SWS', [invoice], {
      LAYOUT_DISPLAY_NM: 'LBL_ZAV_SERVICE_INVOICE_SUMMARY',
    }),
  ]),
];
