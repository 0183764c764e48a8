/**
 * Opens an order's details when the user drills down on its row.
 */
const { openOrder } = market;

VWEH.registerHandler('SOLD_ORDERS_APP', VWEC.DRILL_DOWN, ({ record }) => openOrder(record));
