/*
 * Lets the user pick a picture in a dialog, uploads it and reports the answer in a second dialog.
 * The template is drawn first, and its markup becomes the form that the dialog holds. The OK
 * button runs the name check, and only an accepted name starts the upload. The answer closes the
 * form, and after a success the picture is fetched again for the page.
 */
import { showDialog } from '#core/dialogs/dialog';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { frameworkText } from '#core/texts/frameworkText';
import { markupOf } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { getImageSrc } from '#kit/session/loadPicture';
import { isPictureName } from '#kit/session/pictureName';
import type { PictureAnswer } from '#kit/session/storedPicture';
import { pictureAddress } from '#kit/session/userPicture';
import { drawTemplate } from '#kit/views/drawTemplate';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Dialog } from '../windows/dialog';
import './pictureForm.css';
import { pictureUpload } from './storePicture';
import { setImageSrc } from './userPicture';

function showResult(message: string): void {
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText('LBL_UPDATE'),
    message: markupOf(message),
  });
}

function showStored({ success, data }: PictureAnswer): void {
  // The flag arrives as text, so it is compared with 'true'; a boolean would fall into the other
  // branch.
  if (success === 'true') {
    getImageSrc(setImageSrc);
    showResult(frameworkText('LBL_PICTURE_UPDATED_SUCCESFULLY'));
  } else if (data?.response) showResult(data.response);
}

/**
 * An empty field is wrong but not refused: it gets the error mark while the label stays hidden.
 */
function markForm(form: JQuery, isWrong: boolean, isRefused: boolean): void {
  form.find('.form-group').toggleClass('has-error', isWrong);
  form.find('label').toggleClass('hidden', !isRefused);
}

/** Marks the form if its file is not accepted. */
function isAccepted(form: JQuery): boolean {
  // Browsers report a chosen file as C:\fakepath\me.png, so the name check receives that prefix
  // too. Without a file the value is empty.
  const name = String(form.find('#uploadPic').val() ?? '');
  const isRefused = name !== '' && !isPictureName(name);
  markForm(form, name === '' || isRefused, isRefused);
  return name !== '' && !isRefused;
}

function openForm(form: JQuery): void {
  // After a double tap, the first form is already open.
  if (elementWithId('uploadPic')) return;
  let isSending = false;
  form.find('#uploadPic').on('focus', () => markForm(form, false, false));
  const dialog = new Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK_CANCEL',
    title: frameworkText('LBL_CHANGE_PICTURE'),
    message: form[0] as HTMLElement,
    okHandler() {
      if (isSending || !isAccepted(form)) return;
      // Set only after the name is accepted, so a refused choice can be corrected, while a second
      // tap during the upload sends nothing.
      isSending = true;
      // Kept in a constant so that the mask is lifted from the same element it was put on.
      const masked = form.parent();
      VQLOADMASKMANAGER.initiateLoadMask(masked, '', masked);
      pictureUpload({
        form,
        url: pictureAddress('STORE'),
        getResponse(answer) {
          VQLOADMASKMANAGER.hideLoadMask(masked, masked);
          dialog.close();
          showStored(answer);
        },
      });
    },
  });
  dialog.show();
}

/** Lets the user choose another picture. */
export function openPictureForm(): void {
  const texts = {
    title: frameworkText('uploadText'),
    refusal: frameworkText('FILE_NOT_SUPPORTED'),
    csrfName: systemPreferences.getCSRFKeyName(),
    csrfToken: systemPreferences.getCSRFUniqueId(),
  };
  drawTemplate('pictureForm.vqtpl', texts, (markup) => openForm($(markup)));
}

export { pictureUpload };
