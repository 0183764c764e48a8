import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import { uploadFailureMessage, wrongTypeMessage } from '#forms/uploads/uploadAnswer';

export const sealedSuccessMessage = 'Files has been Uploaded successfully';

export const emptyFileMessage = (): string =>
  frameworkText('ERR_FILE_EMPTY', 'The file is empty. Choose another one.');

const messagesWithCancel = [wrongTypeMessage, uploadFailureMessage];

export function showUploadDialog(message: string, onOk?: () => void): void {
  const config = {
    dialogType: 'ERROR',
    title: frameworkText('LBL_WARN'),
    message: htmlEncode(message),
    dialogStyle: messagesWithCancel.includes(message) ? 'OK_CANCEL' : 'OK',
  };
  showDialog(config, onOk);
}
