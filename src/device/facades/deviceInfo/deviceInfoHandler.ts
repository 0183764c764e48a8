import { container } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { DeviceInfo } from './deviceInfo';

export class HybridDeviceInfoHandler extends DeviceHandler {
  init(report: (info: DeviceInfo) => void): void {
    if (!container.device) {
      logMissingPlugin('HybridDeviceInfoHandler.init failed');
      return;
    }
    const { container: containerVersion, model, platform, uuid, version } = container.device;
    report({ container: containerVersion, model, platform, uuid, version });
  }
}
