import './MARKET_PAGES.js';

/** Shows what the list holds of an order. */
export const openOrder = ({ ORDER_NUMBER }) =>
  vq.appLauncher.launchApp({
    appLaunchMode: 'popup',
    widgetId: 'SOLD_ORDER_APP',
    uData: { ORDER_NUMBER },
  });
