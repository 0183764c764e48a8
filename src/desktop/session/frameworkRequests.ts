import type { Wait } from '#core/masks/loadMaskManager';
import { needs } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { Filters } from '#core/server/filterChain';
import type { PreparedRequest, RequestConfig } from '#core/server/requestConfig';
import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getLogoutPiggybackFlag } from '#workspace/utilities/session';
import { isOwnAddress } from '../browserWindows/pageAddress';
import { alertListener } from './alerts/alertListener';
import { piggyback } from './alerts/piggyback';
import { startTimer } from './idleTime';
import { showLoadingMsgOnBody, uncoverAll } from './pageMask';
import { isUserWaiting } from './toolkitRequests';

declare global {
  interface VqLib {
    beforeAjax: typeof RequestStart;
    postAjax: typeof RequestEnd;
  }
}

/** Other code waits under the name of an element or of any object. */
const isRequest = (config: RequestConfig): boolean =>
  Object.hasOwn(config, 'params') || Object.hasOwn(config, 'data');

/** Before the first workspace opens, and once the user is leaving, nobody sees their number. */
const areAlertsShown = () => getLogoutPiggybackFlag() && workspaceMetadata.getCurrentWorkspace();

/** Hears of the start of each wait. */
class RequestStart {
  constructor(wait: Wait) {
    const config = (wait.config ?? {}) as RequestConfig;
    if (isRequest(config)) startTimer();
    const isQuiet = piggyback.isPiggybackRequest(config) || config.params?.__LISTVIEW_REQUEST;
    if (!isQuiet) showLoadingMsgOnBody();
  }
}

/** Hears when the core waits no longer. The user's own requests are followed by one for alerts. */
class RequestEnd {
  constructor(ended: Wait) {
    const config = ended as RequestConfig;
    uncoverAll();
    // A module may have sent a request of the toolkit as soon as it was loaded.
    if (isUserWaiting()) showLoadingMsgOnBody();
    startTimer();
    if (!isRequest(config) || !stringToBoolean(systemPreferences.isAlertViaPiggyBack())) return;
    if (piggyback.isPiggybackRequest(config)) piggyback.isPiggyBackInprocess = false;
    else if (areAlertsShown()) alertListener.processHighUnPoppedupAlerts();
  }
}

/** The core sends the user's token and place with each request. No other server may get them. */
const keepFromOthers = () => ({
  name: 'OwnServerFilter',
  before({ url, params }: PreparedRequest) {
    if (isOwnAddress(url)) return;
    delete params[needs.systemPreferences.getCSRFKeyName()];
    delete params.GEO_LOCATION;
  },
});

Filters.register('ajax', keepFromOthers);

const listeners = { INIT: RequestStart, RELEASE: RequestEnd, COMPLETE: RequestEnd };
for (const SEQUENCE of ['INIT', 'RELEASE', 'COMPLETE'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE }, listeners[SEQUENCE]);
}

Object.assign(vq.lib, { beforeAjax: RequestStart, postAjax: RequestEnd });
