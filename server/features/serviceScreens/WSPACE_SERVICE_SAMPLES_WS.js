// The helpers and styles of these layouts come with the workspaces of orders.
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_ORDERS_WS', 'WSPACE_ORDER_SUMMARY'], resolve);
});

// The earlier details of an order have the same controls as today's.
VWEH.registerHandler(
  'SERVICE_SUMMARY_APP',
  VWEC.AFTER_TEMPLATE_LOAD,
  VWEH.getHandler('ORDER_SUM_FULL_APP', VWEC.AFTER_TEMPLATE_LOAD),
);
