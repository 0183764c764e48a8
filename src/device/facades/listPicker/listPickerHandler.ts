import { container, type Ok, type PickerOptions } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';

interface PickerToShow extends PickerOptions {
  successCallback: Ok<unknown>;
  cancelCallBack: Ok;
}

export class HybridListPickerHandler extends DeviceHandler {
  showPicker(options: PickerToShow): void {
    // The phone copies the options, which can't be done with functions.
    const { successCallback, cancelCallBack, ...plain } = options;
    if (container.listPicker) container.listPicker.show(plain, successCallback, cancelCallBack);
    else logMissingPlugin('listpicker.showPicker skipped');
  }
}
