/*
 * Builds the showcase's invoice grid from rows computed out of their index, so they are the same
 * on each run. Small helpers describe text and amount columns for this grid and for the nested one
 * with payments. When a net amount is edited, tax and total are computed again by the function
 * that filled them at first. The nested grid is opened below one row as soon as the view is ready.
 */
import type { Item } from '#desktop/toolkit/base/container';
import { Store } from '#desktop/toolkit/data/store';
import { CheckSelection } from '#desktop/toolkit/grid/checkSelection';
import { ColumnModel } from '#desktop/toolkit/grid/columnModel';
import { GridPanel } from '#desktop/toolkit/grid/gridPanel';
import { buyers, contracts } from './contracts';

const count = 120;

/**
 * The Indian locale groups digits by twos above the thousands: 1234567.5 becomes 12,34,567.50.
 */
const rupees = (amount: number): string =>
  amount.toLocaleString('en-IN', { minimumFractionDigits: 2 });

/**
 * Each state is its own key and label, so the text in a row matches an option of the dropdown.
 */
const states = ['Open', 'Paid', 'Disputed'].map((state) => [state, state]);

/**
 * The tax is 18 % of the net amount: 900 gives a TAX of 162 and a TOTAL of 1062.
 */
const sumsOf = (net: number) => ({ TAX: net * 0.18, TOTAL: net * 1.18 });

function invoice(index: number) {
  const [contract, goods] = contracts[index % contracts.length] ?? [];
  // The remainder keeps the index within the list. Steps of 3 pair the buyers differently from the
  // contracts: index 1 has contract 4715 but the buyer at position 3, the Regional Transport
  // Office.
  const [, buyer] = buyers[(index * 3) % buyers.length] ?? [];
  // Scatters the amounts between 900 and 113,400 without chance. Index 1 gives 1250 × 37 + 900 =
  // 47,150.
  const net = 1250 * ((index * 37) % 91) + 900;
  // Numbers start at 1, so index 0 becomes I-0001. Days stay between 1 and 28, which exist in any
  // month. Every third row, beginning with the first, is paid.
  return {
    NO: `I-${String(index + 1).padStart(4, '0')}`,
    BUYER: buyer,
    GOODS: goods,
    CONTRACT: contract,
    SENT: `${String((index % 28) + 1).padStart(2, '0')}/04/2026`,
    DUE: `${String((index % 28) + 1).padStart(2, '0')}/05/2026`,
    NET: net,
    ...sumsOf(net),
    STATE: index % 3 ? 'Open' : 'Paid',
  };
}

const text = (id: string, header: string, width = 110) => ({
  id,
  dataIndex: id,
  header,
  width,
  sortable: true,
});

const amount = (id: string, header: string) => ({
  ...text(id, header),
  align: 'right',
  // Formats only what is shown; the record keeps the plain number.
  renderer: (value: unknown) => rupees(Number(value)),
});

/** Shown below an open row. */
const payments = (): GridPanel =>
  new GridPanel({
    hasHeaderMenu: false,
    store: new Store({
      data: [
        { NO: 1, SENT: '02/05/2026', TOTAL: 12000 },
        { NO: 2, SENT: '09/05/2026', TOTAL: 4750 },
      ],
    }),
    cm: [text('NO', 'Payment'), text('SENT', 'Received'), amount('TOTAL', 'Amount')],
  });

/** Ten columns, of which two are locked, and more rows than fit. Some can be edited. */
export function invoices(): Item {
  const selectionModel = new CheckSelection();
  // The checkbox column comes from the selection model. It is locked before the grid is built, so
  // that it stands with the invoice number among the locked columns.
  selectionModel.column.locked = true;
  const grid = new GridPanel({
    title: 'Invoices',
    itemId: 'INVOICES',
    header: false,
    locksColumns: true,
    striped: true,
    selectionModel,
    store: new Store({ data: Array.from({ length: count }, (_, index) => invoice(index)) }),
    cm: new ColumnModel({
      columns: [
        selectionModel.column,
        { ...text('NO', 'No', 80), locked: true },
        text('BUYER', 'Buyer', 180),
        { ...text('GOODS', 'Goods', 220), editor: { allowBlank: false } },
        text('CONTRACT', 'Contract'),
        text('SENT', 'Sent'),
        { ...text('DUE', 'Due'), editor: { xtype: 'datefield', format: 'd/m/Y' } },
        { ...amount('NET', 'Net'), editor: { xtype: 'numberfield', minValue: 0 } },
        amount('TAX', 'Tax'),
        amount('TOTAL', 'Total'),
        { ...text('STATE', 'State'), editor: { xtype: 'dropdown', store: states, isSelect: true } },
      ],
      grpColumns: [
        { id: 'SUMS', header: 'Amounts', childs: [{ id: 'NET' }, { id: 'TAX' }, { id: 'TOTAL' }] },
      ],
    }),
  });
  grid.on('celledit', (_grid, row: number, column: number, value: unknown) => {
    const record = grid.getStore().getAt(row);
    // Tax and total depend on the net amount alone, so an edit in another column, or in a row
    // without a record, changes nothing here.
    if (grid.cm.columnAt(column)?.id !== 'NET' || !record) return;
    for (const [field, sum] of Object.entries(sumsOf(Number(value)))) record.set(field, sum);
  });
  // Waits until the rows are drawn, as the payments need an element to be rendered into. Index 2
  // is the third row.
  grid.on('viewready', () => {
    const body = grid.getView().openRowBody(2);
    if (!body) return;
    const nested = payments();
    nested.render(body);
    // The nested grid is rendered by hand and is not an item of the outer one, so it is tied to
    // that grid's end here.
    grid.own(() => nested.destroy());
  });
  return grid;
}
