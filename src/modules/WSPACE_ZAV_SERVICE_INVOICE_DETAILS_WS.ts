import './VQ_READY';
import '#marketplace/services/invoices/cycles/cycleHandlers';
