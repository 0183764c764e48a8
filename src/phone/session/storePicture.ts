import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';

declare global {
  interface VqRoot {
    pictureUpload: typeof pictureUpload;
  }
}

export interface StoreAnswer {
  /** "true" when the picture was stored. */
  success?: string;
  data?: { response?: string };
}

interface PictureUpload {
  form: ArrayLike<HTMLElement>;
  url: string;
  getResponse(answer: StoreAnswer): void;
}

/** The servlet also answers by a page whose body is the data. */
function readAnswer(text: string): StoreAnswer {
  try {
    return decode(text);
  } catch {
    return decode(plainText(text));
  }
}

async function post(url: string, form?: HTMLElement): Promise<StoreAnswer> {
  const body = new FormData(form as HTMLFormElement);
  const answer = await fetch(url, { method: 'POST', body });
  if (!answer.ok) throw new Error(`The picture was not stored: ${answer.status}`);
  return readAnswer(await answer.text());
}

/** Sends a form with its file. A failure arrives as an answer, too. */
export async function pictureUpload({ form, url, getResponse }: PictureUpload): Promise<void> {
  const answer = await post(url, form[0]).catch((error): StoreAnswer => {
    LOGGER.error(error);
    return { success: 'false', data: { response: frameworkText('SYSERROR') } };
  });
  getResponse(answer);
}

vq.pictureUpload = pictureUpload;
