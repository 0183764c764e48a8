/*
 * Turns the start and end of a request into the page events that show and hide the loading sign.
 * All work happens in the constructors, so creating an instance is enough, and both classes are
 * reachable through the registry and under published names.
 */
import type { Wait } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { RequestConfig } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { num } from '#core/values/numbers';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getTextFromBundle } from '#workspace/utilities/texts';
import './loadingSign';

const longestWait = 10_000_000;

/** Shows what the user waits for. A request that has a time limit of its own keeps it. */
class RequestStart {
  constructor({ config, text }: Wait = {}) {
    const request = config as RequestConfig | undefined;
    if (request) {
      // A preference of '60000' gives 60000 and null gives longestWait.
      request.timeout ??= num(systemPreferences.getAjaxRequestTimeOutPeriod(), longestWait);
    }
    // The one event object is reused for all waits, so its text must be set before the dispatch,
    // during which the listener reads it.
    preLoadEvent.detail.text =
      text || getTextFromBundle('VARNEL', 'LOADING_MSG', VRB.getFWBundleKey());
    window.dispatchEvent(preLoadEvent);
  }
}

/** Nothing waits any longer. */
class RequestEnd {
  constructor() {
    window.dispatchEvent(postLoadEvent);
  }
}

const type = { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS' } as const;
VLCR.registerCmp({ ...type, SEQUENCE: 'INIT' }, RequestStart);
VLCR.registerCmp({ ...type, SEQUENCE: 'COMPLETE' }, RequestEnd);
publish('vq.lib.beforeAjax', RequestStart);
publish('vq.lib.postAjax', RequestEnd);
