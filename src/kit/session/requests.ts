import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import { ajax } from '#core/server/ajax';
import { Filters } from '#core/server/filterChain';
import type { PreparedRequest } from '#core/server/requestConfig';
import { addEncryptionLayerToAjax } from '#core/server/sealing';
import { urlEncode } from '#core/values/encoding';
import { forgetEndedSession, forgetSession } from '#device/login/forgetSession';
import { keepAlive, whileSessionRuns } from '#device/login/runningSession';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';

/** Tells the server that the session is still in use. */
export function requestKeepAlive(fail: (request: XMLHttpRequest) => void): void {
  ajax({ ...keepAlive(), failure: fail });
}

const logoutRequest = () => ({
  url: joinAddress(workspaceMetadata.getContextRoot(), preferences.getloginServletPath()),
  params: { transactionCode: 'logout' },
});

/**
 * These delete what the user would leave in the browser, by the server's word for how the session has ended. It may
 * have expired already.
 */
const endings = { success: forgetSession, session_timedout: forgetEndedSession };

export type Ending = keyof typeof endings;

const isEnding = (text = ''): text is Ending => Object.hasOwn(endings, text);

function sendLogout(handle: (ending?: Ending) => void): void {
  const config = logoutRequest();
  ajax({
    ...config,
    keepsToken: true,
    failureMessage: false,
    success(answer) {
      LOGGER.info('responseP', answer);
      LOGGER.info('optionsP', config);
      const { logout } = (answer ?? {}) as { logout?: string };
      if (!isEnding(logout)) return handle();
      endings[logout]();
      handle(logout);
    },
    failure(request) {
      LOGGER.info('responseP failure', request);
      LOGGER.info('optionsP failure', config);
      handle();
    },
  });
}

/**
 * Ends the session on the server, and deletes the user's data. The callback gets how it has ended, or undefined if it
 * continues. If it had ended before, the app leaves its page without a call.
 */
export function requestLogout(handle: (ending?: Ending) => void): void {
  whileSessionRuns(() => sendLogout(handle));
}

/**
 * Ends the session while the page closes. The request outlives the page, so nobody reads the
 * answer.
 */
export function sendLastLogout(): void {
  const { url, params } = logoutRequest();
  const config: PreparedRequest = { url, params, data: params, method: 'POST', type: 'json' };
  Filters.get('ajax')?.pre(config);
  addEncryptionLayerToAjax(config);
  fetch(url, {
    method: config.method,
    keepalive: true,
    headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
    body: urlEncode(config.data),
  }).catch(() => {});
}
