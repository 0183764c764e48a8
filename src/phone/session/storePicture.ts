import { notStored, readStoreAnswer, type StoreAnswer } from '#kit/session/storedPicture';

export interface PictureUpload {
  form: ArrayLike<HTMLElement>;
  url: string;
  getResponse(answer: StoreAnswer): void;
}

async function post(url: string, form?: HTMLElement): Promise<StoreAnswer> {
  const body = new FormData(form as HTMLFormElement);
  const answer = await fetch(url, { method: 'POST', body });
  if (!answer.ok) throw new Error(`The picture was not stored: ${answer.status}`);
  return readStoreAnswer(await answer.text());
}

/** Sends a form with its file. A failure arrives as an answer, too. */
export async function pictureUpload({ form, url, getResponse }: PictureUpload): Promise<void> {
  getResponse(await post(url, form[0]).catch(notStored));
}
