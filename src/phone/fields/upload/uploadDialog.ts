import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';
import { uploadFailureMessage, wrongTypeMessage } from '#forms/uploads/uploadAnswer';

export const sealedSuccessMessage = 'Files has been Uploaded successfully';

const messagesWithCancel = [wrongTypeMessage, uploadFailureMessage];

export function showUploadDialog(message: string, onOk?: () => void): void {
  const close = () => dialog.close();
  const dialog = new vq.Dialog({
    dialogType: 'ERROR',
    title: VRB.getFWBundleValue('LBL_WARN'),
    message: htmlEncode(message),
    okHandler() {
      onOk?.();
      close();
    },
    ...(messagesWithCancel.includes(message) && { dialogStyle: 'OK_CANCEL', cancelHandler: close }),
  });
  dialog.show();
}
