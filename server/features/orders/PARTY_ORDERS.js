const listId = 'PARTY_ORDERS_APP';

/** The page on which the user has opened an order. The list returns there once. */
let leftPage;

VWEH.registerHandler(listId, VWEC.WIDGET_RENDERED, function ({ elem }) {
  elem.addEventListener('click', ({ target }) => {
    if (target.closest('.order-summary-lnk')) leftPage = this.renderer.getCurrentPage();
  });
});

VWEH.registerHandler(listId, VWEC.EXTRA_PARAMS_HDLR, () => {
  const currentPage = leftPage;
  leftPage = undefined;
  return currentPage && { currentPage };
});
