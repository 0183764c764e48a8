/*
 * Builds the widgets and workspaces for invoicing a service: the list of billing cycles, the
 * invoice form and the preview. The list only describes its columns and template, as its records
 * come from another operation. The widget constants are used both in the list of widgets and in
 * the workspaces, so the ids in the two can't drift apart.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile, withoutHeader } from '../../builders/screenTemplates';
import { formWidget, type Widget } from '../../builders/widgets';
import { layout, simpleWorkspace, workspace } from '../../builders/workspaces';
import { previewWidget } from '../orderScreens/invoice';
import { invoiceForm } from './invoiceForm';

/**
 * Serves as the template's id and as the path of its file, so the two stay the same.
 */
const rowTemplate = 'services/View_Service_Invoice_Details_Template';

/** The row template reads cells by index, so this order must not change. */
const columnIds =
  'ServiceName consigneeName billingCycleId statusCaption noData billingCycleName wfStatus';

/**
 * The header settings are spread last, so that they win over those of plainList.
 */
const billingCycles: Widget = {
  ...plainList(
    'ZAV_SERVICE_INVOICE_DETAILS_APP',
    columnIds.split(' ').map((id) => plainColumn(id)),
    // The app requests the cycles with another operation.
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

/**
 * The preview is served as a widget, but neither workspace below places it.
 */
export const invoiceWidgets = [
  billingCycles,
  invoice,
  previewWidget('SERVICE_INVOICE_PREV_IFRAME_APP'),
];

/**
 * The invoice form spells out its layout, which gives it an id and a label of its own.
 */
export const invoiceWorkspaces = [
  simpleWorkspace('ZAV_SERVICE_INVOICE_DETAILS', [billingCycles]),
  workspace('ZAV_SERVICE_INVOICE_SUMMARY', [
    layout('ZAV_SERVICE_INVOICE_SUM_SWS', [invoice], {
      LAYOUT_DISPLAY_NM: 'LBL_ZAV_SERVICE_INVOICE_SUMMARY',
    }),
  ]),
];
