import type { Wait } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { RequestConfig } from '#core/server/requestConfig';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { num } from '#core/values/numbers';
import { ownGlobal } from '#core/values/ownGlobal';
import { systemPreferences } from '#metadata/preferences/preferences';

declare global {
  /**
   * Set the text of the wait before you dispatch this on the window. Only pages that show the texts of waits have
   * these events.
   */
  var preLoadEvent: CustomEvent<{ text: string }>;
  var postLoadEvent: CustomEvent;
}

const longestWait = 10_000_000;

/** Shows what the user is waiting for. A request with a time limit of its own keeps it. */
class RequestStart {
  constructor({ config, text }: Wait = {}) {
    const request = config as RequestConfig | undefined;
    if (request) {
      request.timeout ??= num(systemPreferences.getAjaxRequestTimeOutPeriod(), longestWait);
    }
    const preLoadEvent = ownGlobal('preLoadEvent');
    if (!preLoadEvent) return;
    preLoadEvent.detail.text = text || bundleText('VARNEL', 'LOADING_MSG', VRB.getFWBundleKey());
    window.dispatchEvent(preLoadEvent);
  }
}

/** Ends the wait on the page. */
class RequestEnd {
  constructor() {
    const postLoadEvent = ownGlobal('postLoadEvent');
    if (postLoadEvent) window.dispatchEvent(postLoadEvent);
  }
}

const type = { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS' } as const;
VLCR.registerCmp({ ...type, SEQUENCE: 'INIT' }, RequestStart);
VLCR.registerCmp({ ...type, SEQUENCE: 'COMPLETE' }, RequestEnd);
publish('vq.lib.beforeAjax', RequestStart);
publish('vq.lib.postAjax', RequestEnd);
