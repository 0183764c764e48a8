// The helpers and styles of these layouts come with the workspaces of orders.
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_ORDERS_WS', 'WSPACE_ORDER_SUMMARY'], resolve);
});
