import { vq } from '#core/root';
import type { Device } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnv {
    deviceInfo: typeof deviceInfo;
  }
}

export type DeviceInfo = Partial<Omit<Device, 'manufacturer'>>;

const info: DeviceInfo = {};

/** A part that is missing in a report does not change. */
function infoReceived(reported?: DeviceInfo): void {
  Object.assign(info, reported);
}

/** Reports the phone's model and system. */
export const deviceInfo = {
  ...createFacade('deviceInfo', {}, infoReceived),
  infoReceived,
  getInfo: () => info,
};

vq.env.deviceInfo = deviceInfo;
