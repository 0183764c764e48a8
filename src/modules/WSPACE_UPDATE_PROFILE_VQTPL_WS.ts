import './VQ_READY';
import '#marketplace/profile/profileHandlers';
