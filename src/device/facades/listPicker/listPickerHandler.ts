import { container, type Ok, type PickerOptions } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';

interface PickerToShow extends PickerOptions {
  successCallback: Ok<unknown>;
  cancelCallBack: Ok;
}

export class HybridListPickerHandler extends DeviceHandler {
  showPicker(options: PickerToShow): void {
    const { successCallback, cancelCallBack } = options;
    if (container.listPicker) container.listPicker.show(options, successCallback, cancelCallBack);
    else logMissingPlugin('listpicker.showPicker skipped');
  }
}
