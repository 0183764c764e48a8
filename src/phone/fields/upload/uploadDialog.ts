import { showDialog } from '#core/dialogs/dialog';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';
import { uploadFailureMessage, wrongTypeMessage } from '#forms/uploads/uploadAnswer';

export const sealedSuccessMessage = 'Files has been Uploaded successfully';

const messagesWithCancel = [wrongTypeMessage, uploadFailureMessage];

export function showUploadDialog(message: string, onOk?: () => void): void {
  const config = {
    dialogType: 'ERROR',
    title: VRB.getFWBundleValue('LBL_WARN'),
    message: htmlEncode(message),
    dialogStyle: messagesWithCancel.includes(message) ? 'OK_CANCEL' : 'OK',
  };
  showDialog(config, onOk);
}
