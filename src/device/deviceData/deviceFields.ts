import { decode, urlEncode } from '#core/values/encoding';
import { setting } from '../settings/settings';
import type { DeviceData } from './deviceManager';

/** Returns the phone's details for the sign-on and login requests, as query text. */
export function deviceFields(deviceDataText: string): string {
  const data: DeviceData = decode(deviceDataText);
  return urlEncode({
    isHybrid: 'H',
    DEVICE_ID: data.deviceID,
    OS_VERSION: data.osVersion,
    MAJOR_OS_VERSION: data.osVersion.charAt(0),
    APP_VERSION: data.appVersion,
    PUSH_TOKEN: data.deviceToken.trim(),
    APP_ID: data.appId,
    APP_NAME: data.appName,
    LOCATION: data.location,
    MANUFACTURER: data.manufacturer,
    MODEL: data.model,
    PLATFORM: data.platform,
    RESOLUTION: data.resolution,
    client_id: setting('client-id'),
  });
}
