/*
 * Posts form data inside the session, moves a progress bar along and hands one answer to
 * `getResponse`. `send` makes a single attempt and tells what it read and whether the outcome is
 * unknown, and `sendInSession` judges that by the check for an expired session. An ended session
 * is then left and reported as refused, an unreadable answer becomes a failure, and a readable one
 * is passed on even if it lists errors.
 */
import { LOGGER } from '#core/log/logger';
import { isSessionExpired } from '#core/server/answerChecks';
import { outcomeOfFailure } from '#core/server/outcome';
import { leaveSession } from '#core/server/sessionEnd';
import { sendInSession, withPresentToken } from '#core/server/sessionRenewal';
import { decode } from '#core/values/encoding';
import { isArray, isString } from '#core/values/kinds';
import type { UploadAnswer } from '#forms/uploads/uploadAnswer';
import { $ } from '../document/jquery';

export interface Upload {
  data: FormData;
  url: string;
  /** Holds the bar that shows how much has been sent. */
  progressBar: JQuery | Element;
  signal?: AbortSignal;
  getResponse(answer: UploadAnswer): void;
}

/**
 * In milliseconds.
 */
const timeToFillUp = 200;

/** Returns a text as it came if it holds no data. */
function readAnswer({ status, responseText }: XMLHttpRequest): UploadAnswer | string | undefined {
  // A request that was aborted or dropped has status 0 and ends here too.
  if (status < 200 || status > 299) return undefined;
  try {
    return decode(responseText);
  } catch {
    // The text is kept because it may be a sign-on page, by which `isSessionExpired` recognises
    // the ended session.
    return responseText;
  }
}

function isStored({ response }: UploadAnswer): boolean {
  const files = isArray(response?.FileData) ? response.FileData : [];
  // `every` is true for an empty list, so the length has to be checked as well.
  const isStored = files.length > 0 && files.every((file) => file && !file.error);
  if (isStored) LOGGER.info(`SUCCESS: ${files[0]?.success}`);
  else LOGGER.error(`ERRORS: ${response?.error}`);
  return isStored;
}

/** Sends files and shows how far it has come. */
export async function upload({
  data,
  url,
  progressBar,
  signal,
  getResponse,
}: Upload): Promise<void> {
  const show = (percentage: number) =>
    $(progressBar as Element)
      .find('[data-item-id="vqUpload-progress-bar"]')
      .css('width', `${percentage}%`)
      .attr('aria-valuenow', Math.round(percentage))
      .text(`${Math.round(percentage)}%`);
  const send = async () => {
    // An abort that came before this attempt would not reach the listener below. Nothing has been
    // sent, so nothing can be lost.
    if (signal?.aborted) return { read: undefined, isLost: false };
    const request = new XMLHttpRequest();
    request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      // Without a known length `total` is 0, and the division would give no number. With 50 of 200
      // bytes sent, the bar shows 25%.
      if (lengthComputable) show((loaded / total) * 100);
    };
    signal?.addEventListener('abort', () => request.abort());
    request.open('POST', withPresentToken(url));
    request.send(data);
    // `loadend` follows success, error and abort alike, so the wait ends in each case.
    await new Promise((end) => request.addEventListener('loadend', end));
    return { read: readAnswer(request), isLost: outcomeOfFailure(request) === 'unknown' };
  };
  const { read, isLost } = await sendInSession(send, (answer) => isSessionExpired(answer.read));
  if (isSessionExpired(read)) {
    leaveSession();
    // Whoever stays in the form can send it again.
    getResponse({ success: false, isRefused: true });
    return;
  }
  // A text that is left at this point holds no data and counts as no answer.
  const answer = isString(read) ? undefined : read;
  if (!answer) LOGGER.error('The answer to an upload could not be read.');
  else if (isStored(answer)) setTimeout(() => show(100), timeToFillUp);
  getResponse(answer ?? { success: false, isLost });
}
