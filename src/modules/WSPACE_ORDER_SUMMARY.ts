import './VQ_READY';
import '#marketplace/orders/details/detailsHandlers';
