import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import { ajax } from '#core/server/ajax';
import { Filters } from '#core/server/filterChain';
import type { PreparedRequest } from '#core/server/requestConfig';
import { addEncryptionLayerToAjax } from '#core/server/sealing';
import { urlEncode } from '#core/values/encoding';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';

/** Tells the server that the session is still in use. */
export function requestKeepAlive(fail: () => void): void {
  ajax({
    params: {
      INPUT_ACTION: 'ACTIVE_TOKEN',
      PAGE_CODE_TYPE: 'USER_PREF_CODE',
      PRODUCT_NAME: 'VARNEL',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
    },
    failureMessage: false,
    failure: fail,
  });
}

const logoutRequest = () => ({
  url: joinAddress(workspaceMetadata.getContextRoot(), preferences.getloginServletPath()),
  params: { transactionCode: 'logout' },
});

/** A session that had already expired has ended, too. */
const endings = ['success', 'session_timedout'] as const;

export type Ending = (typeof endings)[number];

/**
 * Ends the session on the server. The callback gets how it has ended, or undefined if it continues.
 */
export function requestLogout(handle: (ending?: Ending) => void): void {
  const config = logoutRequest();
  ajax({
    ...config,
    failureMessage: false,
    success(answer) {
      LOGGER.info('responseP', answer);
      LOGGER.info('optionsP', config);
      const { logout } = (answer ?? {}) as { logout?: string };
      handle(endings.find((ending) => ending === logout));
    },
    failure(request) {
      LOGGER.info('responseP failure', request);
      LOGGER.info('optionsP failure', config);
      handle();
    },
  });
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
