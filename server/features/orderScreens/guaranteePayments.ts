import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile } from '../../builders/screenTemplates';
import { simpleWorkspace } from '../../builders/workspaces';

/** Builds a list whose rows are drawn by a template, which reads their cells by index. */
const guaranteeList = (id: string, template: string, columnIds: string[]) =>
  plainList(
    id,
    columnIds.map((columnId) => plainColumn(columnId)),
    // The app requests the rows with another operation.
    undefined,
    { TEMPLATE_ID: template, TEMPLATE_CONFIG: templateFile(template) },
  );

const ledger = guaranteeList('EBG_ORDERS_APP', 'EBGSellerOrdersTemplate', [
  'contract_number',
  'order_value',
  'transaction_amount',
  'noData',
  'amount_paid',
  'payment_status',
]);

const challans = guaranteeList('EBG_CHALLAN_APP', 'EBGChallanTemplate', [
  'contract_number',
  'total_value',
  'amount',
  'noData',
  'challan_number',
  'payment_status',
]);

export const guaranteeLists = [ledger, challans];

export const guaranteeWorkspace = simpleWorkspace('OT_EBG', guaranteeLists);
