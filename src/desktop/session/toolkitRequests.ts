import { showDialog } from '#core/dialogs/dialog';
import { showErrorOnce, systemErrorText } from '#core/dialogs/errorWindow';
import { resetContent } from '#core/dialogs/resetContent';
import { onLateAnswer } from '#core/leaving/sentParts';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { isSessionExpired, isUsable, serverError } from '#core/server/answerChecks';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfFailure } from '#core/server/outcome';
import { page } from '#core/server/page';
import { resetContentStatus } from '#core/server/platformRequest';
import { addEncryptionLayerToAjax } from '#core/server/sealing';
import { leaveSession } from '#core/server/sessionEnd';
import { frameworkText } from '#core/texts/frameworkText';
import { encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { decodePage } from '#kit/session/decodePage';
import { getLogoutPiggybackFlag } from '#workspace/utilities/session';
import { isOwnAddress } from '../browserWindows/pageAddress';
import { type Answer, type PreparedOptions, requests } from '../toolkit/requests/request';
import { isForAlerts } from './alerts/alertRequests';
import { startTimer } from './idleTime';
import { hideLoadingMsgOnBody, showLoadingMsgOnBody, uncoverAll } from './pageMask';
import { showRequestError } from './requestError';

declare global {
  interface VqRoot {
    addEncryptionLayerToAjaxForPC: typeof addEncryptionLayerToAjax;
  }
}

/** A request with one of these parameters doesn't cover the page. */
const quietMarks = ['__LISTVIEW_REQUEST', '__FRAMEWORK_REQUEST', 'IGNORE_MASKING'];

/** The requests for which the user has to wait. */
const waits = new Set<PreparedOptions>();

export const isUserWaiting = (): boolean => waits.size > 0;

// The core uncovers the page. The form from which something was sent stays locked, but its window can be closed.
onLateAnswer(() => waits.clear());

function endWait(options: PreparedOptions): void {
  startTimer();
  if (waits.delete(options) && waits.size === 0) hideLoadingMsgOnBody();
}

function silence(options: PreparedOptions): void {
  Object.assign(options, { success: undefined, failure: undefined });
}

/** Reads an answer. A text that isn't JSON is returned unchanged. */
function read(text: string): unknown {
  try {
    return decodePage(text);
  } catch {
    return text;
  }
}

requests.on('beforerequest', (_request: unknown, options: PreparedOptions) => {
  const { url, params } = options;
  options.method = 'POST';
  if (isOwnAddress(url)) {
    const { systemPreferences, position } = needs;
    params[systemPreferences.getCSRFKeyName()] = systemPreferences.getCSRFUniqueId();
    params.GEO_LOCATION = encode(position);
  }
  startTimer();
  if (isForAlerts(options) || quietMarks.some((mark) => params[mark])) return;
  waits.add(options);
  showLoadingMsgOnBody();
});

/** Tells the user of a failure, unless the caller does. */
function tellFailure({ status, responseText }: Answer, options: PreparedOptions): void {
  if (options.failureMessage === false) return;
  uncoverAll();
  if (!options.params.forceCallbacks) silence(options);
  if (
    options.isChange &&
    outcomeOfFailure({ status, readyState: XMLHttpRequest.DONE }) === 'unknown'
  ) {
    tellLostAnswer();
    return;
  }
  if (/<html.*<\/html>/is.test(responseText)) return;
  const isOffline = needs.networkState !== 'ACTIVE';
  const failure = {
    dialogType: 'MESSAGE',
    cls: 'portal_neg_btn',
    title: frameworkText('LBL_ERROR', 'Error'),
    message: (!isOffline && frameworkText('REQUEST_EXCEPTION_MESSAGE')) || systemErrorText(),
  };
  showErrorOnce(failure.message, () => showDialog(failure));
}

requests.on('requestexception', (_request: unknown, answer: Answer, options: PreparedOptions) => {
  endWait(options);
  // A page that is about to reload shows no more messages.
  if (answer.isAborted || isForAlerts(options) || resetContent.getCounter() > 0) return;
  if (answer.status === 403 && !getLogoutPiggybackFlag()) options.failure = undefined;
  else tellFailure(answer, options);
});

/** Most answers don't say so, and some are long. So only those that may are read here, too. */
function reportsEnd({ status, responseText }: Answer): boolean {
  if (status === resetContentStatus || !/session|<html/i.test(responseText)) return false;
  const content = read(responseText);
  return isSessionExpired(content) && !serverError(content);
}

requests.on(
  'beforecomplete',
  (_request: unknown, answer: Answer, options: PreparedOptions) =>
    isForAlerts(options) || !isOwnAddress(options.url) || !reportsEnd(answer),
);

/** The answer may contain an error even if its status is good. */
requests.on('requestcomplete', (_request: unknown, answer: Answer, options: PreparedOptions) => {
  endWait(options);
  if (isForAlerts(options)) return;
  const content = read(answer.responseText);
  const error = serverError(content);
  if (answer.status === resetContentStatus) {
    resetContent.setCounter();
    page.reload();
  } else if (error) showRequestError(error);
  else if (isSessionExpired(content)) leaveSession();
  else if (isUsable(isString(content) ? undefined : content, options)) return;
  else {
    // A caller that tells the user itself hears of a failure, too.
    options.success = options.failure;
    tellFailure(answer, options);
    return;
  }
  silence(options);
});

vq.addEncryptionLayerToAjaxForPC = addEncryptionLayerToAjax;
