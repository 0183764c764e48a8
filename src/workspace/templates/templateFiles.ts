import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { announce } from '#core/server/filterChain';
import { loadLimit } from '#core/startup/loadLimit';
import { getManipulatedURL, prepareETag } from './templateAddress';

type Success = (text: string) => void;

/** A failure has already been logged when the callback runs. */
export type FetchTemplate = (address: string, success: Success, failure: () => void) => void;

/** A file in the phone's package may be answered without a status, but so may a missing one. */
const hasCome = ({ status, responseText }: XMLHttpRequest) =>
  status === 200 || (status === 0 && needs.isHybrid && responseText !== '');

/** Loads a file from the unchanged address. */
export const getFile: FetchTemplate = (address, success, failure) => {
  const request = new XMLHttpRequest();
  const fail = () => {
    LOGGER.error(`The template ${address} could not be loaded.`, request.status);
    globalEvents.raiseEvent('filemissing', address);
    failure();
  };
  request.onload = () => (hasCome(request) ? success(request.responseText) : fail());
  request.onerror = request.ontimeout = fail;
  request.onloadend = () => announce('ajaxComplete');
  announce('ajaxStart');
  request.open('GET', address);
  request.timeout = loadLimit;
  request.send();
};

const waiting = new Map<string, Parameters<FetchTemplate>[]>();

/** Sends only one request, even if several callers ask for the file before it has loaded. */
export const shareFile: FetchTemplate = (...request) => {
  const [address] = request;
  const others = waiting.get(address);
  if (others) {
    others.push(request);
    return;
  }
  const requests = [request];
  waiting.set(address, requests);
  const end = (tell: (one: Parameters<FetchTemplate>) => void) => {
    waiting.delete(address);
    for (const one of requests) runSafely(() => tell(one));
  };
  getFile(
    prepareETag(getManipulatedURL(address)),
    (text) => end(([, success]) => success(text)),
    () => end(([, , failure]) => failure()),
  );
};

/**
 * Loaded texts are kept for the life of the page. After a failure, the text is requested again the
 * next time.
 */
const texts = new Map<string, string>();

export const heldText = (address: string): string | undefined => texts.get(address);

export function fetchText(
  fetch: FetchTemplate,
  address: string,
  success: Success,
  failure = () => {},
): void {
  const held = texts.get(address);
  if (held !== undefined) {
    success(held);
    return;
  }
  const keep = (text: string) => {
    texts.set(address, text);
    success(text);
  };
  fetch(address, keep, failure);
}
