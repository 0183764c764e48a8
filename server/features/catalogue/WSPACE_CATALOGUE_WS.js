const { openOrder, tell } = market;

/** Only the offers of one supplier lie below the suppliers. A crumb without a label is hidden. */
function showWay() {
  const { SUPPLIER_ID } = vq.HashManager.getOpeningPairs();
  const crumbs = [{ LABEL: 'Suppliers', WORKSPACE_ID: 'SUPPLIERS_WS' }, { LABEL: 'Offers' }];
  vq.BreadCrumbManager.registerCrumbs('CATALOGUE_WS', SUPPLIER_ID ? crumbs : [{}]);
}

vq.CommManager.registerHandler('hashupdated', 'CATALOGUE_WS', null, showWay);
showWay();

const openOffer = ({ OFFER_ID }) =>
  vq.appLauncher.launchApp({
    appLaunchMode: 'popup',
    widgetId: 'OFFER_APP',
    WGT_HEADER_IND: 'N',
    uData: { OFFER_ID },
  });

/** The numbers of the offers that the user has ticked on any page. */
const compared = new Set();

function toggleCompared({ OFFER_ID }) {
  if (!compared.delete(OFFER_ID)) compared.add(OFFER_ID);
}

const clickHandlers = { TITLE: openOffer, COMPARE: toggleCompared };

for (const widgetId of ['OFFER_TILES_APP', 'NEW_GOODS_APP']) {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, ({ record, columnId }) =>
    clickHandlers[columnId]?.(record),
  );
}

VWEH.registerHandler('LATEST_ORDERS_APP', VWEC.CELL_CLICK, ({ record }) => openOrder(record));

/** When a page shows again, it is drawn without its ticks. */
VWEH.registerHandler('OFFER_TILES_APP', VWEC.AFTER_TEMPLATE_LOAD, function ({ elem }) {
  const records = this.renderer.getRecords();
  for (const box of elem.querySelectorAll('[column_id="COMPARE"]')) {
    box.checked = compared.has(records[box.getAttribute('record_curr')]?.OFFER_ID);
  }
});

/** Suppliers write these names, and one with letters from right to left must not turn the price around. */
function lineFor({ TITLE, SUPPLIER, PRICE_TEXT }) {
  const [title, supplier, price] = [TITLE, SUPPLIER, PRICE_TEXT].map((text) => {
    const part = document.createElement('bdi');
    part.textContent = vq.htmlDecode(text);
    return part;
  });
  const line = document.createElement('span');
  line.append(title, ' by ', supplier, ': ', price);
  return line;
}

function showCompared(offers) {
  const ticked = offers.filter(({ OFFER_ID }) => compared.has(OFFER_ID));
  tell('Compare offers', ...ticked.sort((one, other) => one.PRICE - other.PRICE).map(lineFor));
}

/** A seller may have changed a price since the user ticked the offer, so the server is asked for the present ones. */
VWEH.registerHandler('OFFER_TILES_APP', VWEC.BBAR_BUTTON_CLICK, () => {
  if (compared.size === 0) {
    tell('Compare offers', 'Tick the offers that you want to compare.');
    return;
  }
  vq.ajax({
    params: {
      INPUT_ACTION: 'INIT_DATA_ACTION',
      PAGE_CODE_TYPE: 'VDF_CODE',
      WIDGET_ID: 'OFFER_TILES_APP',
    },
    success: ({ response }) => showCompared(response.value.ALL_RECORDS),
  });
});
