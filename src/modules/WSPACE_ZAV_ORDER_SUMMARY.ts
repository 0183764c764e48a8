import './VQ_READY';
import '#marketplace/orders/invoice/form/invoiceListener';
import '#marketplace/orders/invoice/summary/orderSummary';
