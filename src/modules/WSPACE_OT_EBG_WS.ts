import './VQ_READY';
import '#marketplace/orders/ledger/ledgerHandlers';
import '#marketplace/common/session/waitForUser';
