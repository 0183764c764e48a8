import './VQ_READY';
import '#marketplace/orders/searchForm/searchBar';
