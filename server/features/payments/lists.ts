/*
 * Defines the two list widgets of the payments from one shared set of columns and view settings.
 * Their `records` functions look the payments up through the context when called, so both lists
 * read the same state of the server.
 */
import { column, recordMenu, type WidgetParts, widget } from '../../builders/widgets';
import { paymentsOf } from './state';

/** The bundle with the texts of the columns, the menu and the titles. */
export const bundle = 'payments';

const columns = [
  column('NO'),
  column('BUYER'),
  column('AMT', 'float'),
  column('DUE', 'date'),
  column('STATE'),
];

/**
 * `view` stands after the spread parts and merges `parts.view` itself. In the other order, a list
 * that only names its tools would lose the columns, the bundle and the page size.
 */
const list = (name: string, viewType: string, perPage: string, parts: WidgetParts) =>
  widget(`${name}_APP`, viewType, {
    base: { BUNDLE_KEY: bundle },
    additionalData: { UNIQUE_COLUMN: 'NO' },
    ...parts,
    view: {
      VIEW_ID: `${name}_VIEW`,
      VIEW_DISPLAY_NM: `LBL_${name}_APP`,
      FLD_BUNDLE_KEY: bundle,
      FLD_RECORDS_PER_PAGE: perPage,
      FLD_COLUMN_LIST: columns,
      TEMPLATE_ID: 'NONE',
      ...parts.view,
    },
  });

export const duePayments = list('PAYMENTS_DUE', 'PAGING', '20', {
  view: { FLD_TOOLS_LIST: 'refresh,collapse,help,print,pdf,excel,CSV' },
  menu: recordMenu(['SEND_REMINDER', 'MARK_AS_PAID']),
  records: (_, context) => paymentsOf(context).due,
});

export const donePayments = list('PAYMENTS_DONE', 'LIST', '10', {
  view: { FLD_TOOLS_LIST: 'refresh,collapse' },
  records: (_, context) => paymentsOf(context).done,
});
