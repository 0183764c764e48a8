import { showErrorDialog } from '#core/dialogs/dialog';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { frameworkText } from '#core/texts/frameworkText';
import { markupOf } from '#core/values/texts';
import { readOrientation } from '#kit/session/imageOrientation';
import { getImageSrc } from '#kit/session/loadPicture';
import { pictureTarget } from '#kit/session/pictureTarget';
import { notStored, type PictureAnswer, postPicture } from '#kit/session/storedPicture';
import { setImageSrc } from './setImageSrc';

/** In bytes. The data about a photo are at its beginning, and never longer than this. */
const headSize = 128 * 1024;

function createBody(picture: File): FormData {
  const body = new FormData();
  body.append('files', picture, picture.name);
  body.append('__PIGGYBACKREQUEST', 'N');
  body.append('headers', "{'Content-type' :'multipart/form-data'}");
  return body;
}

async function send(picture: File): Promise<PictureAnswer | undefined> {
  const head = await picture.slice(0, headSize).arrayBuffer();
  return postPicture(pictureTarget(readOrientation(head)), createBody(picture));
}

/**
 * Stores the user's new picture, and then shows it. A refused picture gives a message with the reason. Returns
 * whether it was stored.
 */
export async function storePicture(picture: File): Promise<boolean> {
  const wait = {};
  const text = frameworkText('MSG_UPLOADING', 'Uploading. Please wait...');
  VQLOADMASKMANAGER.initiateLoadMask(wait, text);
  const answer = await send(picture).catch(notStored);
  const finish = () => VQLOADMASKMANAGER.hideLoadMask(wait);
  if (answer?.success === 'true') {
    getImageSrc(setImageSrc, finish);
    return true;
  }
  finish();
  if (!answer) return false;
  const reason = answer.data?.response || frameworkText('SYSERROR');
  showErrorDialog(frameworkText('LBL_ERROR'), markupOf(reason));
  return false;
}
