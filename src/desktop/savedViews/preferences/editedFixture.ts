/*
 * Holds sample columns, a view, its list of saved views and account groups, together with the
 * texts for their labels. The view names the bundle "ledger", which addInvoiceTexts registers, so
 * that function has to run before labels are looked up. The id V1 links the view to the first
 * entry of the list.
 */
import { VRB } from '#core/texts/resourceBundle';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';

/**
 * The given fields are spread last and so replace the defaults: NUMBER gets "N" for
 * FLD_VISIBLE_IND instead of "Y".
 */
const column = (id: string, fields: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_DATA_TYPE: 'string',
  FLD_VISIBLE_IND: 'Y',
  FLD_HIDDEN_IND: 'N',
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  ...fields,
});

/**
 * Positions are strings and needn't follow the order of the columns: STATE has "1" although it is
 * listed after ACC_GR_NAME with "2".
 */
const grouped = (position: string) =>
  ({ FLD_GROUPABLE_IND: 'Y', FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: position }) as const;
const groupable = { FLD_GROUPABLE_IND: 'Y', FLD_GROUPED_IND: 'N' } as const;

/** Contains a column for each rule of the window. */
export const invoiceColumns: Column[] = [
  column('NUMBER', { FLD_MANDATORY_IND: 'Y', FLD_VISIBLE_IND: 'N' }),
  column('CITY', groupable),
  column('ACC_GR_NAME', grouped('2')),
  column('STATE', { ...grouped('1'), FLD_MAND_GROUP_IND: 'Y' }),
  column('ACCT_NBR', { ...groupable, FLD_VISIBLE_IND: 'N' }),
  column('PRIOR_DAY_EOD_DATE', { FLD_HIDDEN_IND: 'Y', FLD_VISIBLE_IND: 'N' }),
  column('NET_PLUS'),
  column('TOTAL_AMT', { FLD_DATA_TYPE: 'float', FLD_SORT_ORDER: 'DESC' }),
  column('DUE_DT', { FLD_DATA_TYPE: 'date', FLD_POSITION_FIXED_IND: 'Y' }),
  column('EQUIV', { FLD_DATA_TYPE: 'eqccy' }),
  column('SECRET', { FLD_HIDDEN_IND: 'Y', FLD_VISIBLE_IND: 'N' }),
  column('CONTEXT'),
];

/**
 * Each call returns a new view, but by default they share the invoiceColumns array, so a change to
 * a column would show up in other tests.
 */
export const invoiceView = (fields: Partial<ViewMetadata> = {}): ViewMetadata => ({
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  VIEW_DISPLAY_NM: 'LBL_INVOICES',
  FLD_BUNDLE_KEY: 'ledger',
  FLD_COLUMN_LIST: invoiceColumns,
  ...fields,
});

const ofSystem = { OD_USER_NO: '-1', OD_GCIF: '-1' };
const ofUser = { OD_USER_NO: '7', OD_GCIF: '1', CUSTOMIZE_IND: 'Y' } as const;

export const invoiceViews: SavedView[] = [
  { VIEW_ID: 'V1', VIEW_DISPLAY_NM: 'LBL_INVOICES', DEFAULT_VIEW_IND: 'Y', ...ofSystem },
  { VIEW_ID: 'V2', VIEW_DISPLAY_NM: 'My invoices', DEFAULT_VIEW_IND: 'N', ...ofUser },
];

/**
 * The last name contains an HTML entity, so it tells decoded text from raw text.
 */
export const accountGroups = [
  ['-1', 'All accounts'],
  ['G1', 'Savings'],
  ['G2', 'Loans &amp; credit'],
].map(([ACC_GR_ID = '', ACC_GR_NAME = '']) => ({ ACC_GR_ID, ACC_GR_NAME }));

/** Registers the texts of the view. Those of the framework come from the sample. */
export function addInvoiceTexts(): void {
  VRB.addBundle('ledger', {
    LBL_INVOICES: 'Invoices',
    LBL_NUMBER: 'Number',
    LBL_CITY: 'City',
    LBL_STATE: 'State',
    LBL_ACC_GR_NAME: 'Account group',
    LBL_ACCT_NBR: 'Account',
    LBL_PRIOR_DAY_EOD_DATE: 'End of the day before',
    LBL_NET: 'Net',
    LBL_NET_PLUS: 'Net amount',
    LBL_TOTAL_AMT: 'Total',
    LBL_DUE_DT: 'Due',
    LBL_EQUIV_CCY: 'In your currency',
  });
}
