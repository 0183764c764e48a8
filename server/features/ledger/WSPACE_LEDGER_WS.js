import { ask, paragraphs } from './DESK_SCREENS.js';

function tell(text) {
  const message = new vq.Window({
    rawTitle: 'Ledger',
    items: paragraphs(text),
    width: 360,
    closeInd: true,
    buttons: [{ text: 'OK', handler: () => message.close() }],
  });
  message.show();
}

/** Changes the invoice whose menu it is, and shows the list as it then stands. */
const change =
  (action) =>
  async ({ record }) => {
    const { NUMBER } = record.data;
    const { MESSAGE } = await ask(action, { PAGE_CODE_TYPE: 'LEDGER', NUMBER });
    tell(MESSAGE);
    record.widObj.mvh.refresh();
  };

async function copyNumber({ record }) {
  try {
    await navigator.clipboard.writeText(record.data.NUMBER);
  } catch {
    tell('This browser does not let the page copy.');
  }
}

VMHR.registerHandler('PAY_INVOICE', change('PAY_INVOICE'));
VMHR.registerHandler('REMIND_BUYER', change('REMIND_BUYER'));
VMHR.registerHandler('COPY_NUMBER', copyNumber);

VWEH.registerHandler('INVOICES_APP', VWEC.CONTEXT_CLICK, function (_column, _value, row, event) {
  WUXCONTEXTMENU.getContextMenu(this, row, event);
});

/** Nobody pays an invoice twice. An empty list would allow all entries. */
VMHR.registerCondition('INVOICES_VIEW', ({ data }) =>
  data.data.PAID === 'Y' ? ['COPY_NUMBER'] : [],
);
