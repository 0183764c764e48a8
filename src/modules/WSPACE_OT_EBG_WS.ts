import './VQ_READY';
import '#marketplace/orders/ledger/ledgerHandlers';
