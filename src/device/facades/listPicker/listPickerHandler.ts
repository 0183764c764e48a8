import { container, type Ok } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { PickerConfig } from './listPicker';

interface PickerToShow extends PickerConfig {
  successCallback: Ok<unknown>;
  cancelCallBack: Ok;
}

export class HybridListPickerHandler extends DeviceHandler {
  showPicker(config: PickerToShow): void {
    const { successCallback, cancelCallBack } = config;
    if (container.listPicker) container.listPicker.show(config, successCallback, cancelCallBack);
    else logMissingPlugin('listpicker.showPicker skipped');
  }
}
