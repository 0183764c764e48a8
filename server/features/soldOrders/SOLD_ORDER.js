vq.ns('market');

/** Shows what the list holds of an order. */
market.openOrder = ({ ORDER_NUMBER }) =>
  vq.appLauncher.launchApp({
    appLaunchMode: 'popup',
    widgetId: 'SOLD_ORDER_APP',
    uData: { ORDER_NUMBER },
  });
