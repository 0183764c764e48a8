import './VQ_READY';
import '#marketplace/services/units/unitHandlers';
