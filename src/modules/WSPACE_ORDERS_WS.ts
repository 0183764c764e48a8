import './VQ_READY';
import '#marketplace/orders/list/listHandlers';
