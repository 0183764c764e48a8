import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { isSessionExpired } from '#core/server/answerChecks';
import { lostAnswerText } from '#core/server/lostAnswer';
import { outcomeOfFailure, outcomeOfRecord } from '#core/server/outcome';
import { leaveSession } from '#core/server/sessionEnd';
import { sendInSession } from '#core/server/sessionRenewal';
import { frameworkText } from '#core/texts/frameworkText';
import { decodePage } from './decodePage';

export interface PictureAnswer {
  /** "true" if the picture has been stored. */
  success?: string;
  data?: { response?: string };
}

/** Stands in for the answer to a picture that the server hasn't taken. */
export function notStored(error: unknown, response = frameworkText('SYSERROR')): PictureAnswer {
  LOGGER.error(error);
  return { success: 'false', data: { response } };
}

const maybeStored = (error: unknown) => notStored(error, lostAnswerText());

/** Reads the servlet's answer to an upload. */
export function readStoreAnswer(text: string): PictureAnswer {
  try {
    const answer = decodePage(text);
    return outcomeOfRecord(answer) === 'unknown' ? maybeStored(answer) : answer;
  } catch (error) {
    return maybeStored(error);
  }
}

async function sendPicture(url: string, body: FormData): Promise<PictureAnswer> {
  const { systemPreferences } = needs;
  body.set(systemPreferences.getCSRFKeyName(), systemPreferences.getCSRFUniqueId() ?? '');
  const answer = await fetch(url, { method: 'POST', body }).catch(() => Response.error());
  const { ok, status } = answer;
  if (ok) return readStoreAnswer(await answer.text().catch(() => ''));
  const error = new Error(`The picture was not stored: ${status}`);
  const outcome = outcomeOfFailure({ status, readyState: XMLHttpRequest.DONE });
  return outcome === 'refused' ? notStored(error) : maybeStored(error);
}

/** Sends a new picture to the servlet, with the session's token. If the session has ended, there is no answer. */
export async function postPicture(url: string, body: FormData): Promise<PictureAnswer | undefined> {
  const answer = await sendInSession(() => sendPicture(url, body), isSessionExpired);
  if (!isSessionExpired(answer)) return answer;
  leaveSession();
}
