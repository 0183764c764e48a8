import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListAnswer } from '#core/store/listAnswer';
import { setNoDataResponse } from '../../common/lists/answers';
import './activityLog.css';
import './activity_log.vqtpl';

VWEH.registerHandler(
  'ACTIVITY_LOG_APP',
  VWEC.AFTER_DATA_LOAD,
  (_id: string, _params: unknown, _network: unknown, answer: ListAnswer) =>
    setNoDataResponse(answer),
);
