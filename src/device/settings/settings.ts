import { withinLoadLimit } from '#core/startup/loadLimit';
import { container } from '../container/container';

export type Setting =
  | 'certificate-fingerprint'
  | 'client-id'
  | 'context-path'
  | 'controller-servlet'
  | 'default-login-id'
  | 'default-password'
  | 'default-server'
  | 'log-lifetime-minutes'
  | 'login-encryption-required'
  | 'login-path'
  | 'login-salt'
  | 'metadata-servlet'
  | 'public-pages'
  | 'qev-url'
  | 'ssl-validation-required'
  | 'support-mail-id';

let settings: Document | undefined;

function requestSettings(isAsynchronous: boolean): XMLHttpRequest {
  const request = new XMLHttpRequest();
  request.open('GET', `${container.pageRoot}Hybrid.xml`, isAsynchronous);
  request.overrideMimeType('text/xml');
  // Without this, a browser may keep the settings of an earlier build for days.
  request.setRequestHeader('Cache-Control', 'max-age=0');
  request.send();
  return request;
}

/**
 * If a package has no settings, the app must not start with default values, such as requests
 * without a certificate check.
 */
function takeSettings({ status, responseXML }: XMLHttpRequest): void {
  // For a file in its package, a phone may answer with status 0.
  if (status >= 400 || !responseXML)
    throw new Error('The settings file Hybrid.xml cannot be read.');
  settings = responseXML;
}

/** Reads the settings file synchronously. */
export function loadDetailsFromXML(): void {
  takeSettings(requestSettings(false));
}

/** Reads the settings file in advance, so that no later access blocks the page. */
export async function fetchSettings(): Promise<void> {
  const request = requestSettings(true);
  await withinLoadLimit(new Promise((end) => request.addEventListener('loadend', end)));
  takeSettings(request);
}

export function ensureSettings(): void {
  if (!settings) loadDetailsFromXML();
}

/** Returns the empty text for a missing setting. An editor may have put a long one on a line of its own. */
export function setting(name: Setting): string {
  ensureSettings();
  return settings?.getElementsByTagName(name)[0]?.textContent?.trim() ?? '';
}

export const getControllerServlet = (): string => setting('controller-servlet');
export const getMetaDataServlet = (): string => setting('metadata-servlet');
export const getSupportMailId = (): string => setting('support-mail-id');
export const getContextPath = (): string => setting('context-path');
export const getQevUrl = (): string => setting('qev-url');

/** With "true", the app's own requests use the phone's certificate check. */
export const getHybridAjaxInd = (): string => setting('ssl-validation-required');

/**
 * People write fingerprints with blanks, colons and capital letters, but the phone compares plain
 * digits.
 */
export const getCertficateFingerprint = (): string[] =>
  setting('certificate-fingerprint')
    .split(',')
    .map((fingerprint) => fingerprint.replace(/[\s:]/g, '').toLowerCase())
    .filter((fingerprint) => fingerprint !== '');

/** Returns the address of the app's server, ending with "/". */
export const getDomainUrl = (): string => localStorage.getItem('appUrl') ?? '';

Object.assign(globalThis, {
  getCertficateFingerprint,
  getContextPath,
  getControllerServlet,
  getDomainUrl,
  getHybridAjaxInd,
  getMetaDataServlet,
  getQevUrl,
});
