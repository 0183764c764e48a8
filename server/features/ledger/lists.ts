import {
  button,
  column,
  inlineTemplate,
  recordApps,
  recordMenu,
  type View,
  type WidgetParts,
  widget,
} from '../../builders/widgets';
import { categories } from './categories';
import { converterTo } from './currencies';
import { accountGroups, entriesOf, invoicesOf } from './entries';

/** The bundle with the texts of the columns and of the lists' titles. */
export const bundle = 'ledger';

const tools = 'refresh,filter,csv,print,gear,maximize';

/** Builds a list of invoices, or of other records whose first column is given. */
const list = (name: string, viewType: string, { view, ...parts }: WidgetParts & { view: View }) =>
  widget(`${name}_APP`, viewType, {
    // If users can save views, the device requests the widget anew.
    sync: 'never',
    base: { BUNDLE_KEY: bundle },
    additionalData: { UNIQUE_COLUMN: 'NUMBER' },
    ...parts,
    view: {
      VIEW_ID: `${name}_VIEW`,
      VIEW_DISPLAY_NM: `LBL_${name}_APP`,
      FLD_BUNDLE_KEY: bundle,
      FLD_TOOLS_LIST: tools,
      FLD_FILTER_IND: 'Y',
      FLD_TOTAL_RESULT_IND: 'Y',
      TEMPLATE_ID: 'NONE',
      ...view,
    },
  });

const number = column('NUMBER', 'string', { FLD_MANDATORY_IND: 'Y' });
const buyer = column('BUYER');
const city = column('CITY', 'list');
const total = column('TOTAL_AMT', 'float');
const due = column('DUE_DT', 'date');

/** Only the menu books a payment, so the column shows a text in place of a box. */
const paid = column('PAID', 'boolcheck', {
  FLD_COL_TEMPLATE: inlineTemplate('{{display-name "ledger" PAID}}'),
});

export const ledger = list('LEDGER', 'LIST', {
  view: {
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_COLUMN_LIST: [number, buyer, city, total, due, paid],
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('COUNT_SELECTED')] },
  },
  records: (_, context) => entriesOf(context),
});

const belowAmounts = { PARENT_ID: 'AMOUNTS' };

/** A column without values. Its text is the header above the columns that name it as their parent. */
const amounts = column('AMOUNTS', 'string', {
  FLD_SORTABLE_IND: 'N',
  FLD_FILTER_ENABLE_IND: 'N',
});

export const invoices = list('INVOICES', 'PAGING', {
  view: {
    FLD_CONTEXT_ACTION_IND: 'Y',
    FLD_GROUP_HEADER_REQD: 'Y',
    FLD_COLUMN_LIST: [
      number,
      buyer,
      city,
      column('ACC_GR_NAME', 'string', { FLD_GROUPABLE_IND: 'Y' }),
      amounts,
      column('NET_AMT', 'float', belowAmounts),
      column('TAX_AMT', 'float', belowAmounts),
      { ...total, ...belowAmounts },
      due,
      paid,
    ],
  },
  menu: recordMenu(['PAY_INVOICE', 'REMIND_BUYER', 'COPY_NUMBER']),
  accountGroups,
  records: (_, context) => invoicesOf(context),
  additionalData: {
    UNIQUE_COLUMN: 'NUMBER',
    MODIFIED_COLUMN_NAMES: { TAX_AMT: 'Tax of 18 % (₹)' },
  },
});

/** The actions for the open invoice whose menu the user opens. */
export const invoiceActions = widget('INVOICE_ACTIONS_APP', 'EMPTY', {
  base: { BUNDLE_KEY: bundle },
  view: {
    VIEW_DISPLAY_NM: 'LBL_INVOICE_ACTIONS_APP',
    FLD_BUNDLE_KEY: bundle,
    FLD_TOOLS_LIST: '',
  },
});

export const openInvoices = list('OPEN_INVOICES', 'CLASSIC_GRID', {
  view: {
    FLD_SELECTION_TYPE: 'ROW_SINGLE',
    FLD_CONTEXT_ACTION_IND: 'Y',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_COLUMN_LIST: [
      number,
      buyer,
      total,
      { ...due, FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' },
      column('REMINDED_DT', 'date'),
    ],
  },
  menu: recordApps(invoiceActions.id, ['PAY', 'REMIND']),
  records: (_, context) =>
    invoicesOf(context)
      .filter(({ PAID }) => PAID === 'N')
      .reverse()
      .map((invoice, index) => ({ ...invoice, IS_OLDEST: index === 0 ? 'Y' : 'N' })),
});

const summed = { FLD_SUMMARY_TYPE: 'SUM' };
const grouped = (position: string) => ({
  FLD_GROUPABLE_IND: 'Y',
  FLD_GROUPED_IND: 'Y',
  FLD_POS_IN_GROUP: position,
});

export const salesGroups = list('SALES_GROUPS', 'ADVGROUP', {
  view: {
    FLD_COLUMN_LIST: [
      column('STATE', 'string', { ...grouped('1'), FLD_REL_POS_IN_GROUP: 'BEFORE_CITY' }),
      { ...city, ...grouped('2') },
      { ...buyer, FLD_GROUPABLE_IND: 'Y' },
      number,
      column('NET_AMT', 'float', summed),
      column('TAX_AMT', 'float', summed),
      { ...total, ...summed },
    ],
  },
  records: (_, context) => invoicesOf(context),
});

export const receipts = list('RECEIPTS', 'GROUP', {
  view: {
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_GROUPING_COLUMNS: ['BUYER'],
    FLD_INIT_GROUP_STAGE: 'EFA',
    FLD_COLUMN_LIST: [buyer, number, due, total, column('EQUIV_AMT', 'eqccy')],
  },
  records({ CURRENCY_CD }, context) {
    const convert = converterTo(CURRENCY_CD || 'INR');
    return invoicesOf(context)
      .filter(({ PAID }) => PAID === 'Y')
      .map((invoice) => ({ ...invoice, EQUIV_AMT: convert(invoice.TOTAL_AMT) }));
  },
});

export const catalogue = list('CATEGORIES', 'TREEGRID', {
  view: {
    FLD_COLUMN_LIST: [column('NAME'), column('STOCK', 'int'), column('VALUE', 'float')],
  },
  additionalData: { UNIQUE_COLUMN: 'id' },
  records: categories,
});

/** This list is in a column that is too narrow for a table. */
export const latestInvoices = list('LATEST_INVOICES', 'PAGING', {
  view: { FLD_COLUMN_LIST: [number, buyer, total, due] },
  records: (_, context) => invoicesOf(context).slice(0, 30),
});
