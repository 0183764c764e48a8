import './VQ_READY';
import '#marketplace/services/invoices/cycles/cycleList';
