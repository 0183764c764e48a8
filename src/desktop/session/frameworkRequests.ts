import { VQLOADMASKMANAGER, type Wait } from '#core/masks/loadMaskManager';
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
import { hideLoadingMsgOnBody, showLoadingMsgOnBody, uncoverAll } from './pageMask';
import { isUserWaiting } from './toolkitRequests';

declare global {
  interface VqLib {
    beforeAjax: typeof RequestStart;
    postAjax: typeof RequestEnd;
  }
}

/** Says whether the core waits for a request. Other code may let it wait with a name or any object. */
const isRequest = (config: RequestConfig): boolean =>
  Object.hasOwn(config, 'params') || Object.hasOwn(config, 'data');

/** Before the first workspace opens, and during a logout, nobody sees the number of alerts. */
const areAlertsShown = () => getLogoutPiggybackFlag() && workspaceMetadata.getCurrentWorkspace();

/** During a quiet request, the user goes on with the page. */
const isQuiet = (config: RequestConfig): boolean =>
  piggyback.isPiggybackRequest(config) || Boolean(config.params?.__LISTVIEW_REQUEST);

/**
 * Created when the core begins to wait for a request, and once more when one of several has ended. It then gets that one,
 * while the others say whether the page stays covered.
 */
class RequestStart {
  constructor(wait: Wait) {
    const config = (wait.config ?? {}) as RequestConfig;
    if (isRequest(config)) startTimer();
    const awaited = VQLOADMASKMANAGER.loadMaskRequestQueue.map(({ request }) => request);
    const hasBegun = awaited.length === 0 || awaited.includes(config);
    if (!(hasBegun ? [config] : awaited).every(isQuiet)) showLoadingMsgOnBody();
    else if (!hasBegun && !isUserWaiting()) hideLoadingMsgOnBody();
  }
}

/** Created when the core has stopped waiting. After each request of the user's, the alerts are requested. */
class RequestEnd {
  constructor(ended: Wait) {
    const config = ended as RequestConfig;
    uncoverAll();
    // A module may have sent a request of the toolkit right after its load, which still needs the mask.
    if (isUserWaiting()) showLoadingMsgOnBody();
    startTimer();
    if (!isRequest(config) || !stringToBoolean(systemPreferences.isAlertViaPiggyBack())) return;
    if (piggyback.isPiggybackRequest(config)) piggyback.isPiggyBackInprocess = false;
    else if (areAlertsShown()) alertListener.processHighUnPoppedupAlerts();
  }
}

/** Removes the user's token and position, which the core adds to each request, from those to other servers. */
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
