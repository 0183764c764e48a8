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

/** The offers that the user has ticked on any page, by their numbers. */
const compared = new Map();

function toggleCompared(offer) {
  if (!compared.delete(offer.OFFER_ID)) compared.set(offer.OFFER_ID, offer);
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

VWEH.registerHandler('OFFER_TILES_APP', VWEC.BBAR_BUTTON_CLICK, () => {
  const offers = [...compared.values()].sort((one, other) => one.PRICE - other.PRICE);
  const lines = offers.map(lineFor);
  tell('Compare offers', ...(lines.length ? lines : ['Tick the offers that you want to compare.']));
});
