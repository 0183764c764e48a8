import './VQ_READY';
import '#marketplace/productApproval/incidentLists';
