import './VQ_READY';
import '#marketplace/common/screens/trackingBars';
import '#marketplace/orders/controls/detailToggles';
import '#marketplace/orders/requests/serviceStartDate';
