const allOrders = '#WORKSPACE_ID=ORDERS_WS';

/** Finds the order in the list of orders, the only screen on which it can be accepted. */
function showInList(orderNo, offeringType) {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_ORDERS_WS'], () => {
    const listId = offeringType === 'services' ? 'SERVICES_APP' : 'ORDERS_APP';
    zav.util.setGlobal('ordersAppName', listId);
    // Without a connection the operation is missing, and the launch says why.
    globalThis.searchOrders?.(orderNo);
    vq.launch({ workspaceId: 'ORDERS_WS' });
  });
}

for (const tap of [VWEC.ROW_CLICK, VWEC.ROW_DBLCLICK]) {
  VWEH.registerHandler('NEW_ORDERS_APP', tap, (_index, { contract_number, offering_type }) => {
    // The last row also has the link to all orders, which the app has followed by now.
    const isLeft = location.hash === allOrders;
    if (contract_number && !isLeft) showInList(contract_number, offering_type);
  });
}

VWEH.registerHandler('NEW_ORDERS_APP', VWEC.AFTER_TEMPLATE_LOAD, ({ elem }) => {
  // The last row also has a link, and the keys would reach only that.
  const order = elem.querySelector('.ws-list-row:has(.more-orders) > .zav-new-order');
  if (order) Object.assign(order, { role: 'button', tabIndex: 0 });
});

/** The link in an entry leads to the order's details. This one leads to where the order can be accepted. */
function addWayToList({ elem, recordIndex }) {
  const { EVENT_TYPE, ORDER_NO, OFFERING_TYPE } = this.renderer.getRecords()[recordIndex] ?? {};
  if (EVENT_TYPE !== 'order_acceptance') return;
  const link = document.createElement('a');
  link.className = 'zav-tile__link';
  link.href = allOrders;
  link.textContent = VRB.getBundleValue('fulfilment', 'ACCEPT_OR_DECLINE');
  link.ariaLabel = `${link.textContent}, ${ORDER_NO}`;
  link.addEventListener('click', (event) => {
    event.preventDefault();
    showInList(ORDER_NO, OFFERING_TYPE);
  });
  elem.lastElementChild.firstElementChild.append(link);
}

/** The app has a handler of its own for the rows, which still runs first. */
let drawEntry;
VWEH.registerHandler('ACTIVITY_LOG_APP', VWEC.INIT_APP, () => {
  if (drawEntry) return;
  drawEntry = VWEH.getHandler('ACTIVITY_LOG_APP', VWEC.AFTER_TEMPLATE_LOAD);
  VWEH.registerHandler('ACTIVITY_LOG_APP', VWEC.AFTER_TEMPLATE_LOAD, function (drawn) {
    drawEntry.call(this, drawn);
    addWayToList.call(this, drawn);
  });
});

/** The lists behind the counts, each with the key of its kind and the member that holds the tapped status. */
const countedLists = {
  ORDER_DETAIL_STATUS_APP: ['ORDERS_WS', 'OrderStatus'],
  PAYMENT_STATUS_DETAIL_APP: ['LBL_PAYMENT_STATUS_APP', 'paymentStatus'],
  INCIDENT_DETAIL_STATUS_APP: ['LBL_INCIDENT_STATUS_APP', 'incidentStatus'],
  CATALOG_DETAIL_APP: ['LBL_CATALOG_STATUS_APP', 'CatalogStatus'],
};

for (const [id, [key, member]] of Object.entries(countedLists)) {
  VWEH.registerHandler(id, VWEC.WIDGET_RENDERED, () => {
    vq.widgets
      .getWidget(id)
      .setTitle(`${VRB.getBundleValue('fulfilment', key)}: ${vq.zav[member]}`);
  });
}
