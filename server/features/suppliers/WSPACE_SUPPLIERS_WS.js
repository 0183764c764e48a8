/**
 * Handles the suppliers' pages in the browser: choosing, calling and rating a supplier, editing a
 * price list, moving between the buying steps and sending an enquiry. Handlers are registered by
 * widget and event as the script runs, and menu entries and buttons find their functions in tables
 * by id. Changes go to the server with vq.ajax, and `tell` shows the text it answers. Prices stay
 * texts in the user's format within the list, and `numberOf` reads them both for the checks and
 * for saving.
 */
const { tell } = market;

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

function showNumber({ SUPPLIER, PHONE }) {
  const link = document.createElement('a');
  // Blanks are taken out for the link alone: '022 1234' is shown as it is and dialled as
  // 'tel:0221234'.
  link.href = `tel:${PHONE.replaceAll(' ', '')}`;
  link.className = 'btn-neg';
  link.textContent = PHONE;
  tell(`Call ${SUPPLIER}`, link);
}

/** The texts for the ratings of the list. */
const grades = { SO: 'Punctual', SP: 'Often late', SU: 'Unreliable' };

function askForRating({ SUPPLIER_ID, SUPPLIER, RATINGS_CURR }) {
  const choice = document.createElement('select');
  for (const [grade, text] of Object.entries(grades)) {
    // The last argument selects the current rating. If the supplier has none of these grades, the
    // drop-down list starts with the first.
    choice.add(new Option(text, grade, false, grade === RATINGS_CURR));
  }
  const question = document.createElement('label');
  question.append('How has this supplier delivered this year?', choice);
  const form = document.createElement('div');
  form.className = 'market-form';
  form.append(question);

  // `save` refers to `dialog`, which is declared below it. That works because it runs only when
  // the user presses OK.
  const save = () =>
    vq.ajax({
      params: {
        INPUT_ACTION: 'RATE_SUPPLIER',
        PAGE_CODE_TYPE: 'SUPPLIERS',
        SUPPLIER_ID,
        RATING: choice.value,
      },
      isChange: true,
      success({ OD_STATUS_DESC }) {
        dialog.close();
        vq.widgets.getWidget('SUPPLIERS_APP')?.refresh();
        tell('Your rating', OD_STATUS_DESC);
      },
    });
  const dialog = new vq.Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK_CANCEL',
    title: `Rate ${SUPPLIER}`,
    message: form,
    okHandler: save,
    cancelHandler: () => dialog.close(),
  });
  dialog.show();
}

/**
 * The keys are the MENU_ID values of the context menu, so a new entry there needs its function
 * here.
 */
const menuEntries = { CALL_SUPPLIER: showNumber, RATE_SUPPLIER: askForRating };

VWEH.registerHandler('SUPPLIERS_APP', VWEC.CONTEXT_CLICK, ({ record, MENU_ID }) =>
  menuEntries[MENU_ID](record),
);

/** The prices come as this window writes them. */
VWEH.registerHandler('PRICE_LIST_APP', VWEC.EXTRA_PARAMS_HDLR, () => ({
  AMOUNT_FORMAT: vq.preferences.getAmountFormat(),
}));

/** Returns a price in the user's format as a number, or NaN for any other text. The groups may be left out. */
function numberOf(price) {
  const { groupSeparator, decimalSeparator } = vq.preferences.getAmountFormatJson();
  const [whole, decimals = '', ...others] = price.trim().split(decimalSeparator);
  // With ',' and '.' as separators, '1,00,000.50' gives first '1', groups '00' and '000', and
  // decimals '50', which makes 100000.5.
  const [first, ...groups] = whole.split(groupSeparator);
  // The last group needs three digits, those before it two or three, which suits both Indian and
  // Western grouping. A price without groups, such as '2500', gets '000' to pass this check, while
  // '1,50' fails it.
  const last = groups.pop() ?? '000';
  const isPrice =
    /^\d+$/.test(first) &&
    groups.every((group) => /^\d{2,3}$/.test(group)) &&
    /^\d{3}$/.test(last) &&
    /^(\d{1,2}0*)?$/.test(decimals) &&
    others.length === 0;
  return isPrice ? Number(`${whole.replaceAll(groupSeparator, '')}.${decimals}`) : Number.NaN;
}

const example = () => vq.amountFormatter.getInstance().basicFormatter('2500', 0);

/**
 * NaN > 0 is false, so a text that is no price gives an empty field. '2500' gives '2950.00'.
 */
const withTax = (price) => (numberOf(price) > 0 ? (numberOf(price) * 1.18).toFixed(2) : '');

const faultsIn = ({ ARTICLE, NET_PRICE }) => ({
  ARTICLE_FAULT: ARTICLE.trim() ? '' : 'Name the article.',
  PRICE_FAULT: numberOf(NET_PRICE) > 0 ? '' : `Enter a price, such as ${example()}.`,
});

VWEH.registerHandler('PRICE_LIST_APP', VWEC.CELL_DATA_CHANGE, ({ record, setData }) => {
  // What a new row still lacks is a fault only when the user saves it.
  const isFilled = record.ARTICLE.trim() && record.NET_PRICE.trim();
  // An empty value also clears a fault that an earlier attempt to save has left in the row.
  setData([
    { columnId: 'GROSS_PRICE', val: withTax(record.NET_PRICE) },
    { columnId: 'ARTICLE_FAULT', val: '' },
    { columnId: 'PRICE_FAULT', val: isFilled ? faultsIn(record).PRICE_FAULT : '' },
  ]);
});

/** The message about the faults gives the focus back to the first one. */
function focusFault(list, faults) {
  // The index serves both lists, so `faults` needs one entry per row in the order of the rows, and
  // at least one of them with a fault.
  const index = faults.findIndex((found) => found.ARTICLE_FAULT || found.PRICE_FAULT);
  const column = faults[index].ARTICLE_FAULT ? 'ARTICLE' : 'NET_PRICE';
  list.recordRows[index].querySelector(`[column_id="${column}"]`).focus();
}

function savePrices(list) {
  const records = list.getRecords();
  // Writes the faults of all rows, empty ones included, so that corrected rows lose theirs. The
  // result has a line for faulty rows only; a second row without an article starts with 'Row 2:
  // Name the article.'
  const faults = records.flatMap((record, index) => {
    const found = faultsIn(record);
    for (const [columnId, val] of Object.entries(found)) {
      list.setColumnData(record, { columnId, val });
    }
    const texts = Object.values(found).filter(Boolean).join(' ');
    return texts ? [`${record.ARTICLE.trim() || `Row ${index + 1}`}: ${texts}`] : [];
  });
  if (faults.length > 0) {
    // The focus has to be set before the message opens, because the message returns it to where it
    // was.
    focusFault(list, records.map(faultsIn));
    tell('Nothing is saved yet', ...faults);
    return;
  }
  const prices = records.map(({ ARTICLE, NET_PRICE, OFFER_ID }) => ({
    ARTICLE,
    NET_PRICE: numberOf(NET_PRICE),
    OFFER_ID,
  }));
  // The server refuses the list if it was saved elsewhere since this version.
  const { additionalData } = list.store;
  vq.ajax({
    params: {
      INPUT_ACTION: 'SAVE_PRICES',
      PAGE_CODE_TYPE: 'SUPPLIERS',
      PRICES: JSON.stringify(prices),
      VERSION: additionalData.VERSION,
    },
    isChange: true,
    // An answer without a version keeps the present one. A new version must be stored, or the next
    // save from this page would count as out of date.
    success({ OD_STATUS_DESC, VERSION = additionalData.VERSION }) {
      additionalData.VERSION = VERSION;
      tell('Your price list', OD_STATUS_DESC);
    },
  });
}

const rowButtons = {
  SAVE_PRICES: savePrices,
  // The fields start as empty texts because the checks call trim on them.
  ADD_ARTICLE: (list) => list.appendRow({ ARTICLE: '', NET_PRICE: '', GROSS_PRICE: '' }),
  REMOVE_ARTICLES(list, ticked) {
    if (ticked.length > 0) list.deleteAppendedRow();
    else tell('Your price list', 'Tick the rows that you want to remove.');
  },
};

VWEH.registerHandler(
  'PRICE_LIST_APP',
  VWEC.BBAR_BUTTON_CLICK,
  function ({ BUTTON_ID, selectedData }) {
    // `this` is the widget, which is why the handler is no arrow function.
    rowButtons[BUTTON_ID](this.renderer, selectedData);
  },
);

/** Each card has buttons that open its neighbours. */
['BUYING_STEP_1_APP', 'BUYING_STEP_2_APP', 'BUYING_STEP_3_APP'].forEach((widgetId, index) => {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, function ({ columnId }) {
    // Any column but NEXT leads back. On the second card, with index 1, NEXT opens card 2 and the
    // others open card 0.
    this.parent.setActiveCardByIndex(columnId === 'NEXT' ? index + 1 : index - 1);
  });
});

class EnquiryListener {
  constructor({ fm }) {
    this.app = fm;
  }

  raiseEvent(itemId, event) {
    const form = this.app.renderer;
    // A change takes the mark away at once, and the text is checked again only on sending.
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
      isChange: true,
      success: ({ OD_STATUS, OD_STATUS_DESC }) => {
        // The form is emptied only on success, so a refused enquiry can be corrected and sent
        // again.
        if (OD_STATUS === 'SUCCESS') form.setModel({ ENQUIRY: '', IS_URGENT: '' });
        tell('Enquiry', OD_STATUS_DESC);
      },
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'LISTENER', WIDGET_ID: 'ENQUIRY_APP' }, EnquiryListener);
