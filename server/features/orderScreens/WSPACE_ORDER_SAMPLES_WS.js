// The screens of orders bring their code with their own workspaces.
const modules = [
  'ZAV_SEARCH_BAR',
  'WSPACE_ORDERS_WS',
  'WSPACE_ORDER_SUMMARY',
  'WSPACE_ZAV_ORDER_SUMMARY',
];
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(modules, resolve);
});

VWEH.registerHandler('INVOICE_LAUNCH_APP', VWEC.AFTER_TEMPLATE_LOAD, ({ elem }) => {
  const button = elem.querySelector('button');
  button.addEventListener('click', () => launchInvoiceCreation(button.dataset.orderNo));
});

VWEH.registerHandler('ORDER_CARD_APP', VWEC.AFTER_TEMPLATE_LOAD, ({ isLastRecord }) => {
  if (isLastRecord) zav.enableWowProductTracking();
});
