/*
 * Lets the user choose a picture file and sends it to the server. Opening builds the window and
 * leaves it, its form and the extra fields on the picture, where a press of the upload button
 * reads them again. That press checks the file and sends the request. A refusal shows an error and
 * leaves the window open for another try, while success shows a notice, reloads the picture and
 * closes the window.
 */
import { showErrorDialog } from '#core/dialogs/dialog';
import { holdForAnswer } from '#core/leaving/sentParts';
import { frameworkText } from '#core/texts/frameworkText';
import { isObject } from '#core/values/kinds';
import { markupOf } from '#core/values/texts';
import { isPictureName } from '#kit/session/pictureName';
import { readStoreAnswer } from '#kit/session/storedPicture';
import { pictureAddress } from '#kit/session/userPicture';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Button } from '../toolkit/buttons/button';
import { growFrom } from '../toolkit/effects/growFrom';
import { FieldSet } from '../toolkit/forms/fieldSet';
import { FileField } from '../toolkit/forms/fileField';
import { FormPanel } from '../toolkit/forms/formPanel';
import { request } from '../toolkit/requests/request';
import { Window } from '../toolkit/windows/window';
import type { UserPicture } from './userPicture';

const fieldName = 'newPicedit';
const refusal = () =>
  frameworkText('ERR_IMAGE_TYPE', 'Invalid file extension only jpg|gif|png|bmp image supported');

/**
 * The token goes last, so it replaces a field of the same name from the kind. It is read once for
 * each window, when that opens.
 */
const extraFields = ({ kind }: UserPicture): Record<string, string> => ({
  ...kind.fields,
  __PIGGYBACKREQUEST: 'N',
  headers: "{'Content-type' :'multipart/form-data'}",
  [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId() ?? '',
});

/** Returns the chosen file. If there is none to send, marks the field with the reason. */
function acceptedFile(field: FileField): File | undefined {
  const { file } = field;
  if (file && isPictureName(file.name)) return file;
  field.markInvalid(file ? refusal() : frameworkText('ERR_NO_PICTURE', 'Please upload image file'));
  field.focus();
  // A wrong name gets a dialog besides the mark, a missing file only the mark.
  if (file) showErrorDialog(frameworkText('LBL_ERROR', 'Error'), refusal());
  return undefined;
}

/** Handles the answer. It closes the window of this upload, since the user may have opened another one. */
function takeAnswer(picture: UserPicture, text: string, window?: Window): void {
  const answer = readStoreAnswer(text);
  const response = answer?.data?.response;
  // Some servers only send the stored data.
  const isStored = answer?.success ?? isObject(answer?.data);
  // The flag may be a boolean or a text. Compared as text, true and "true" both pass, while
  // "false" fails, although it is truthy as a string.
  if (String(isStored) !== 'true') {
    showErrorDialog(
      frameworkText('LBL_ERROR', 'Error'),
      markupOf(response || frameworkText('SYSERROR')),
    );
    return;
  }
  picture.showInfoWindow({
    title: frameworkText('LBL_UPDATE', 'Update'),
    msg: response || frameworkText('MSG_IMAGE_UPDATED', 'Picture Upated Succesfully'),
  });
  picture.reload();
  window?.close();
}

function upload(picture: UserPicture, field: FileField, button: Button): void {
  const file = acceptedFile(field);
  if (!file) return;
  // The window is taken now and handed to takeAnswer, because the picture's field may be empty or
  // hold a newer window when the answer arrives.
  const { wndDetailedPictureEdit: window, pictUploadForm: form } = picture;
  // Keeps a second press from sending the file twice. The callback below enables the button again.
  button.disable();
  request({
    url: pictureAddress('STORE'),
    params: { ...picture.paramObj, [fieldName]: file },
    isChange: true,
    sentForms: form && [form.getForm()],
    signal: picture.signal,
    success: ({ responseText }) => takeAnswer(picture, responseText, window),
    // The listeners of all requests have already told the user of a failure.
    callback: () => button.enable(),
  });
}

/** Opens the window. It stays until a picture is stored or the user closes it. */
export function openUploadWindow(picture: UserPicture): void {
  const field = new FileField({
    id: fieldName,
    name: fieldName,
    fieldLabel: frameworkText('LBL_PICTURE_TYPES', 'JPG | GIF only'),
    messagePlace: 'side',
  });
  const set = new FieldSet({
    title: frameworkText('LBL_UPLOAD_IMAGE', 'Upload Picture'),
    labelAlign: 'top',
    items: [field],
  });
  const form = new FormPanel({ items: [set] });
  const window = new Window({
    id: 'editFormPictureWnd',
    title: frameworkText('LBL_CHANGE_USER_IMAGE', 'Change Picture'),
    width: 300,
    modal: true,
    items: [form],
    buttonAlign: 'center',
    buttons: [
      {
        text: frameworkText('LBL_UPLOAD_IMAGE', 'Upload Picture'),
        cls: 'portal_pos_btn',
        handler: (button: Button) => upload(picture, field, button),
      },
      {
        text: frameworkText('LBL_CANCEL', 'Cancel'),
        cls: 'portal_neg_btn',
        handler() {
          // While an upload still waits for its answer, Cancel leaves the window open.
          if (!holdForAnswer(window.element)) window.close();
        },
      },
    ],
    listeners: {
      close() {
        picture.wndDetailedPictureEdit = undefined;
      },
    },
  });
  // These must be on the picture before the button can be pressed, since upload reads all three
  // from there.
  Object.assign(picture, {
    wndDetailedPictureEdit: window,
    pictUploadForm: form,
    paramObj: extraFields(picture),
  });
  window.show();
  growFrom(window.element, picture.element);
}
