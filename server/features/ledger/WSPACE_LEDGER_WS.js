const { ask, askFirst, drawWidgets, paragraphs, tell } = market;

/** Changes the invoice whose menu was opened, and refreshes the list. */
const change =
  (action) =>
  async ({ record }) => {
    const { NUMBER } = record.data;
    const fields = { PAGE_CODE_TYPE: 'LEDGER', NUMBER };
    // If the answer is lost, the list shows what has become of the invoice.
    const complete = () => record.widObj.mvh.refresh();
    const { MESSAGE } = await ask(action, fields, { isChange: true, complete });
    tell('Ledger', MESSAGE);
  };

const hint = 'Open the menu of an invoice to see what you can do with it.';
drawWidgets({ INVOICE_ACTIONS_APP: () => paragraphs(hint) });

/** Closes the services of the invoice, since it may be paid now. */
function leaveServices({ widObj }) {
  const layout = widObj.findOwner(({ itemId }) => itemId === 'LEDGER_PAYMENTS_LAYOUT_CONTAINER');
  const [services] = layout?.find('name', 'content-panel') ?? [];
  const view = services?.owner;
  services?.destroy();
  view?.items[0].show();
  view?.doLayout();
}

const serve = (action) => async (context) => {
  await change(action)(context);
  leaveServices(context.record);
};

/** Asks first, since a payment can't be taken back. */
const whenSure = (pay) => (context) => {
  const { NUMBER, BUYER } = context.record.data;
  askFirst('Ledger', `Book the payment of ${NUMBER} by ${BUYER}?`, () => pay(context));
};

async function copyNumber({ record }) {
  try {
    await navigator.clipboard.writeText(record.data.NUMBER);
  } catch {
    tell('Ledger', 'This browser does not let the page copy.');
  }
}

VMHR.registerHandler('PAY_INVOICE', whenSure(change('PAY_INVOICE')));
VMHR.registerHandler('REMIND_BUYER', change('REMIND_BUYER'));
VMHR.registerHandler('COPY_NUMBER', copyNumber);
VMHR.registerHandler('PAY', whenSure(serve('PAY_INVOICE')));
VMHR.registerHandler('REMIND', serve('REMIND_BUYER'));

VWEH.registerHandler(
  'OPEN_INVOICES_APP',
  VWEC.CONTEXT_CLICK,
  function (_column, _value, row, event) {
    // The services are in another widget, so the selection tells which invoice they belong to.
    const grid = this.mvh.getGridCmp();
    grid.getSelectionModel().selectRow(grid.getStore().indexOf(row));
    WUXCONTEXTMENU.getContextMenu(this, row, event);
  },
);

VWEH.registerHandler('LEDGER_APP', VWEC.BBAR_BUTTON_CLICK, (_button, selected) =>
  tell(
    'Ledger',
    selected.length === 1 ? 'One entry is selected.' : `${selected.length} entries are selected.`,
  ),
);

/** An invoice can't be paid twice. An empty list would allow all entries. */
VMHR.registerCondition('INVOICES_VIEW', ({ data }) =>
  data.data.PAID === 'Y' ? ['COPY_NUMBER'] : [],
);
