import './VQ_READY';
import '#marketplace/common/localAnswers/localSources';
import '#marketplace/dashboard/tileStyles';
