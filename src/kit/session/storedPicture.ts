import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import { decodePage } from './decodePage';

export interface StoreAnswer {
  /** "true" if the picture has been stored. */
  success?: string;
  data?: { response?: string };
}

/** Stands in for the answer of a failed request. */
export function notStored(error: unknown): StoreAnswer {
  LOGGER.error(error);
  return { success: 'false', data: { response: frameworkText('SYSERROR') } };
}

/** Reads the servlet's answer to an upload. */
export function readStoreAnswer(text: string): StoreAnswer {
  try {
    return decodePage(text);
  } catch (error) {
    return notStored(error);
  }
}

/** Sends a new picture to the servlet. */
export async function postPicture(url: string, body: FormData): Promise<StoreAnswer> {
  const answer = await fetch(url, { method: 'POST', body });
  if (!answer.ok) throw new Error(`The picture was not stored: ${answer.status}`);
  return readStoreAnswer(await answer.text());
}
