import type { Wait } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { RequestConfig } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { num } from '#core/values/numbers';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getTextFromBundle } from '#workspace/utilities/texts';

declare global {
  /** Whoever dispatches it on the window says first what the user waits for. */
  var preLoadEvent: CustomEvent<{ text: string }>;
  var postLoadEvent: CustomEvent;
}

const longestWait = 10_000_000;

/** Only a page that shows the texts of its waits has the events. */
const pageEvents = (): Partial<typeof globalThis> => globalThis;

/** Tells what the user waits for. A request that has a time limit of its own keeps it. */
class RequestStart {
  constructor({ config, text }: Wait = {}) {
    const request = config as RequestConfig | undefined;
    if (request) {
      request.timeout ??= num(systemPreferences.getAjaxRequestTimeOutPeriod(), longestWait);
    }
    const { preLoadEvent } = pageEvents();
    if (!preLoadEvent) return;
    preLoadEvent.detail.text =
      text || getTextFromBundle('VARNEL', 'LOADING_MSG', VRB.getFWBundleKey());
    window.dispatchEvent(preLoadEvent);
  }
}

/** Nothing waits any longer. */
class RequestEnd {
  constructor() {
    const { postLoadEvent } = pageEvents();
    if (postLoadEvent) window.dispatchEvent(postLoadEvent);
  }
}

const type = { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS' } as const;
VLCR.registerCmp({ ...type, SEQUENCE: 'INIT' }, RequestStart);
VLCR.registerCmp({ ...type, SEQUENCE: 'COMPLETE' }, RequestEnd);
publish('vq.lib.beforeAjax', RequestStart);
publish('vq.lib.postAjax', RequestEnd);
