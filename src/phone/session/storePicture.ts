import { notStored, type PictureAnswer, postPicture } from '#kit/session/storedPicture';

export interface PictureUpload {
  form: ArrayLike<HTMLElement>;
  url: string;
  getResponse(answer: PictureAnswer): void;
}

/** Sends a form with its file. A failure is also reported as an answer. */
export async function pictureUpload({ form, url, getResponse }: PictureUpload): Promise<void> {
  const body = new FormData(form[0] as HTMLFormElement);
  const answer = await postPicture(url, body).catch(notStored);
  if (answer) getResponse(answer);
}
