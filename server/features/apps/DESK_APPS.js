// The apps of a desk stand in several workspaces, which all need these handlers.

/** Only the server knows which invoice is the oldest, however the user has sorted the list. */
ACHR.registerHandler(
  'PAY_OLDEST_INVOICE',
  () =>
    ({ json }) =>
      json.IS_OLDEST === 'Y',
);

ACHR.registerHandler('BOOK_PICKUP', () =>
  vq.AppContainerUtil.launchService({ formId: 'PICKUP_FORM', containerId: 'PICKUP_CONT' }),
);
