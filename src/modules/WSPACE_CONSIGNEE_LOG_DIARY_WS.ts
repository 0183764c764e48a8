import './VQ_READY';
import '#marketplace/services/logDiary/selection/selectionHandlers';
import '#marketplace/services/logDiary/table/tableHandlers';
