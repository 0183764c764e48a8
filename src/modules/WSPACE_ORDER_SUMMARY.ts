import './VQ_READY';
import '#marketplace/orders/details/detailsHandlers';
import '#marketplace/services/summary/summaryTemplates';
