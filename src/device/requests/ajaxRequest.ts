/*
 * Imitates the small part of XMLHttpRequest that callers need, but sends through the request that
 * checks the certificate. Call open, then set headers, then send. Success and failure both end in
 * the same private step, which fills in the result and notifies the caller once with state 4.
 */
import { isFunction } from '#core/values/kinds';
import { getLocation, portOf } from '../settings/serverAddress';
import { type PinnedAnswer, type RequestOptions, sendSecureHttpRequest } from './pinnedRequests';

/** Lets code that was written for the web view's request object use the certificate check. */
export class VarnelHybridAjaxRequest {
  reqOptions: RequestOptions & { headers: Record<string, string> } = {
    method: '',
    host: '',
    port: Number.NaN,
    path: '',
    headers: {},
    body: '',
  };
  method = '';
  url = '';
  withCredentials?: boolean;
  readyState?: number;
  status?: number;
  response?: string;
  responseText?: string;
  onreadystatechange?: () => void;

  open(method: string, address: string, _isAsynchronous?: boolean): void {
    this.method = method;
    this.url = address;
    this.withCredentials = false;
  }

  setRequestHeader(name: string, value: string): void {
    // A repeated name replaces the earlier value. The headers stay on this object, so a second
    // send carries them too.
    this.reqOptions.headers[name] = value;
  }

  send(body = ''): void {
    const address = getLocation(this.url);
    if (!address) {
      this.errorCallback(`${this.url} is not the address of a server.`);
      return;
    }
    const { hostname: host, pathname, search } = address;
    const path = (pathname || '/') + search;
    const { method } = this;
    Object.assign(this.reqOptions, { method, host, port: portOf(address), path, body });
    // Both callbacks are passed unbound, which works because they are called with this object as
    // their scope.
    sendSecureHttpRequest(this, this.errorCallback, this.successCallback);
  }

  successCallback(answer: PinnedAnswer): void {
    this.end(answer);
  }

  errorCallback(problem: string | PinnedAnswer): void {
    // A refusal such as 404 keeps its status and body, whereas a plain error text leaves both
    // undefined.
    this.end(typeof problem === 'string' ? undefined : problem);
  }

  private end(answer?: PinnedAnswer): void {
    this.readyState = 4;
    this.status = answer?.statusCode;
    this.response = answer?.body;
    this.responseText = answer?.body;
    if (isFunction(this.onreadystatechange)) this.onreadystatechange();
  }
}

Object.assign(globalThis, { varnelHybridAjaxRequest: VarnelHybridAjaxRequest });
