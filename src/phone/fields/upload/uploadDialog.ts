/*
 * Words the messages of an upload field and shows them in a dialog, with an optional callback for
 * OK.
 */
import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import { uploadFailureMessage, wrongTypeMessage } from '#forms/uploads/uploadAnswer';

export const sealedSuccessMessage = (): string =>
  frameworkText('MSG_FILES_UPLOADED', 'Files has been Uploaded successfully');

export const emptyFileMessage = (): string =>
  frameworkText('ERR_FILE_EMPTY', 'The file is empty. Choose another one.');

export function showUploadDialog(message: string, onOk?: () => void): void {
  // The kind is recognized by comparing the finished text, so a message must match exactly to get
  // a Cancel button beside OK.
  const isQuestion = [wrongTypeMessage(), uploadFailureMessage()].includes(message);
  const config = {
    dialogType: 'ERROR',
    title: frameworkText('LBL_WARN'),
    message: htmlEncode(message),
    dialogStyle: isQuestion ? 'OK_CANCEL' : 'OK',
  };
  showDialog(config, onOk);
}
