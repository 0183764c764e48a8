import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

interface Question {
  /** Keys of the framework's texts. */
  message: string;
  title: string;
  isPlain?: boolean;
  onOk?(): void;
  onCancel?(): void;
}

/** Both buttons close the dialog. A plain message has only one. */
export function askUser({ message, title, isPlain, onOk, onCancel }: Question): void {
  const config = {
    dialogType: 'USERDEFINED',
    dialogStyle: isPlain ? 'OK' : 'OK_CANCEL',
    message: VRB.getFWBundleValue(message),
    title: frameworkText(title),
  };
  showDialog(config, onOk, onCancel);
}
