import { openOrder } from './SOLD_ORDER.js';

VWEH.registerHandler('SOLD_ORDERS_APP', VWEC.DRILL_DOWN, ({ record }) => openOrder(record));
