import './VQ_READY';
import '#marketplace/services/invoices/form/invoiceListener';
