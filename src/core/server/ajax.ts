import './requestFilters';
import { leaving } from '../leaving/leaving';
import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { vq } from '../root';
import { isEmpty, isString } from '../values/kinds';
import { AjaxManager } from './ajaxManager';
import { type FilterChain, Filters } from './filterChain';
import { beginChange } from './openChanges';
import { sendForm } from './platformRequest';
import type { PreparedRequest, RequestConfig, RequestParams } from './requestConfig';
import { addEncryptionLayerToAjax } from './sealing';
import { sendWithToken } from './sendWithToken';
import { noteSession } from './sessionRenewal';

export type { RequestConfig } from './requestConfig';

declare global {
  interface VqRoot {
    ajax: typeof ajax;
  }
}

let requestCount = 0;

/** Returns how many requests have gone out, so that a later call tells whether there has been one since. */
export const countRequests = (): number => requestCount;

let waiting = 0;

export const awaitsAnswer = (): boolean => waiting > 0;

/** The only way to call the application server. Results are passed only to the callbacks. */
export function ajax(config: RequestConfig): void {
  const prepared = prepare(config);
  const renew = noteSession();
  const chain = Filters.get('ajax') as FilterChain;
  const request = new XMLHttpRequest();
  const manager = new AjaxManager(prepared, chain.pre(prepared), chain, request);
  const endChange = prepared.isChange ? beginChange() : undefined;
  const releaseForms = leaving.beginRequest(prepared);
  const end = leaving.withinStep((handle: () => void, answer: unknown) => {
    waiting -= 1;
    releaseForms(answer);
    try {
      handle();
    } finally {
      endChange?.();
      config.complete?.(answer);
    }
  });
  const fail = () => end(() => manager.requestFailure(request), request);
  const succeed = (answer: unknown) => end(() => manager.afterLoad(answer, prepared), answer);
  const send = (data: RequestParams, take: (answer: unknown) => void) =>
    sendWithToken(data, {
      send() {
        if (prepared.signal?.aborted) return fail();
        const sent = { ...prepared, data };
        addEncryptionLayerToAjax(sent);
        sendForm(request, sent, take, fail);
      },
      fail,
      refuse: take,
    });
  prepared.before?.();
  requestCount += 1;
  waiting += 1;
  prepared.signal?.addEventListener('abort', () => request.abort());
  // Whoever has passed the fields may change them while the request is out.
  const data = { ...prepared.data };
  send(data, (answer) => {
    const { systemPreferences } = needs;
    const tokenName = systemPreferences.getCSRFKeyName();
    if (!manager.isRefusal(answer, prepared) || !Object.hasOwn(data, tokenName)) {
      succeed(answer);
      return;
    }
    renew().then((isRenewed) => {
      if (!isRenewed) succeed(answer);
      // A page may also come from a server that has failed after it has booked the change.
      else if (prepared.isChange && isString(answer)) fail();
      else send({ ...data, [tokenName]: systemPreferences.getCSRFUniqueId() }, succeed);
    });
  });
}

/** Fills in the caller's own record, because its callbacks read everything there. */
function prepare(config: RequestConfig): PreparedRequest {
  const params = config.data ?? config.params ?? {};
  for (const name of Object.keys(params)) {
    if (!isEmpty(params[name])) continue;
    params[name] = '';
    LOGGER.info(`Setting ${name} to an empty string as the parameter was assigned an empty value`);
  }
  if (config.success) {
    config.postSuccess = config.success;
    delete config.success;
  }
  return Object.assign(config, {
    params,
    data: params,
    url: config.url || needs.workspace.getController(),
    method: (config.method || 'POST').toUpperCase(),
    type: (config.type || 'json').toLowerCase(),
  });
}

vq.ajax = ajax;
