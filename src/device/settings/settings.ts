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

/** A package without its settings must not start on guesses, such as requests without a certificate check. */
export function loadDetailsFromXML(): void {
  const request = new XMLHttpRequest();
  request.open('GET', `${container.pageRoot}Hybrid.xml`, false);
  request.overrideMimeType('text/xml');
  request.send();
  if (!request.responseXML) throw new Error('The settings file Hybrid.xml cannot be read.');
  settings = request.responseXML;
}

/** A setting that is missing or empty is the empty text. */
export function setting(name: Setting): string {
  if (!settings) loadDetailsFromXML();
  return settings?.getElementsByTagName(name)[0]?.textContent ?? '';
}

export const getControllerServlet = (): string => setting('controller-servlet');
export const getMetaDataServlet = (): string => setting('metadata-servlet');
export const getSupportMailId = (): string => setting('support-mail-id');
export const getContextPath = (): string => setting('context-path');
export const getQevUrl = (): string => setting('qev-url');

/** "true" sends the shell's own requests through the phone's certificate check. */
export const getHybridAjaxInd = (): string => setting('ssl-validation-required');

/** People write fingerprints with blanks, colons and capitals; the phone compares plain digits. */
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
