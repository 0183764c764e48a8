// Connects the invoice button to launchInvoiceCreation with the order number from its data
// attribute, and starts product tracking once the last order card is drawn.
VWEH.registerHandler('INVOICE_LAUNCH_APP', VWEC.AFTER_TEMPLATE_LOAD, ({ elem }) => {
  const button = elem.querySelector('button');
  button.addEventListener('click', () => launchInvoiceCreation(button.dataset.orderNo));
});

VWEH.registerHandler('ORDER_CARD_APP', VWEC.AFTER_TEMPLATE_LOAD, ({ isLastRecord }) => {
  if (isLastRecord) zav.enableWowProductTracking();
});
