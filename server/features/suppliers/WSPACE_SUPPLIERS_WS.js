import './MARKET_PAGES.js';
import { tell } from './MESSAGES.js';

vq.BreadCrumbManager.registerCrumbs('SUPPLIERS_WS', [
  { LABEL: 'Catalogue', WORKSPACE_ID: 'CATALOGUE_WS' },
  { LABEL: 'Suppliers' },
]);

/** Adds the supplier to the address, which is part of the catalogue's requests. */
VWEH.registerHandler('SUPPLIERS_APP', VWEC.CELL_CLICK, ({ record: { SUPPLIER_ID } }) =>
  vq.appLauncher.launchApp(
    { appLaunchMode: 'workspaceSwitch', workspaceId: 'CATALOGUE_WS' },
    { SUPPLIER_ID },
  ),
);

const menuTexts = { CALL_SUPPLIER: 'You would call', RATE_SUPPLIER: 'You would rate' };

VWEH.registerHandler('SUPPLIERS_APP', VWEC.CONTEXT_CLICK, ({ record, MENU_ID }) =>
  tell('Suppliers', `${menuTexts[MENU_ID]} ${record.SUPPLIER} in ${record.SUPPLIER_CITY}.`),
);

/** Returns the price with tax, or an empty text if the user has typed none. */
function withTax(price) {
  const net = Number.parseFloat(price.replaceAll(',', ''));
  return Number.isNaN(net) ? '' : (net * 1.18).toFixed(2);
}

VWEH.registerHandler('PRICE_LIST_APP', VWEC.CELL_DATA_CHANGE, ({ record, columnId, setData }) => {
  if (columnId === 'NET_PRICE')
    setData({ columnId: 'GROSS_PRICE', val: withTax(record.NET_PRICE) });
});

const rowButtons = {
  ADD_ARTICLE: (list) => list.appendRow({ ARTICLE: '', NET_PRICE: '', GROSS_PRICE: '' }),
  REMOVE_ARTICLES: (list) => list.deleteAppendedRow(),
};

VWEH.registerHandler('PRICE_LIST_APP', VWEC.BBAR_BUTTON_CLICK, function ({ BUTTON_ID }) {
  rowButtons[BUTTON_ID](this.renderer);
});

/** Each card has buttons that open its neighbours. */
['BUYING_STEP_1_APP', 'BUYING_STEP_2_APP', 'BUYING_STEP_3_APP'].forEach((widgetId, index) => {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, function ({ columnId }) {
    this.parent.setActiveCardByIndex(columnId === 'NEXT' ? index + 1 : index - 1);
  });
});

class EnquiryListener {
  constructor({ fm }) {
    this.app = fm;
  }

  raiseEvent(itemId, event) {
    const form = this.app.renderer;
    if (event === VWEC.WUX_CHANGE && itemId === 'ENQUIRY') form.clearInvalid('ENQUIRY');
    if (event === VWEC.WUX_CLICK && itemId === 'SEND_ENQUIRY') this.send(form);
  }

  send(form) {
    const { SUPPLIER_ID, ENQUIRY, IS_URGENT = 'N' } = form.getModel();
    if (!ENQUIRY.trim()) {
      form.markInvalid('ENQUIRY', 'Say what you need.');
      return;
    }
    form.clearInvalid('ENQUIRY');
    vq.ajax({
      params: {
        INPUT_ACTION: 'SEND_ENQUIRY',
        PAGE_CODE_TYPE: 'SUPPLIERS',
        SUPPLIER_ID,
        ENQUIRY,
        IS_URGENT,
      },
      success: ({ OD_STATUS, OD_STATUS_DESC }) => {
        if (OD_STATUS === 'SUCCESS') form.setModel({ ENQUIRY: '', IS_URGENT: '' });
        tell('Enquiry', OD_STATUS_DESC);
      },
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'LISTENER', WIDGET_ID: 'ENQUIRY_APP' }, EnquiryListener);
