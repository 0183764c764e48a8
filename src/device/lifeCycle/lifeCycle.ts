import { vq } from '#core/root';
import { loadLimit } from '#core/startup/loadLimit';
import { decode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { answerOf } from '../container/answerOf';
import {
  container,
  type Hybrid,
  type LifeEvent,
  type PreferenceName,
} from '../container/container';
import { type DeviceData, VarnelDeviceManager } from '../deviceData/deviceManager';
import { registerHandlers } from '../facades/registerHandlers';
import { VarnelHybridUtil } from '../settings/hybridUtil';
import { tellStartFailure } from '../startUp/startFailure';
import { onBackKeyDown } from './backKey';

declare global {
  interface VqRoot {
    /** The app's own plugin. */
    hybrid?: Hybrid;
  }
  /** Defined once the device is ready. */
  var deviceManager: VarnelDeviceManager | undefined;
}

/** Maps the fields of the phone's settings screen to the device data behind them. */
const preferenceFields: Record<PreferenceName, keyof DeviceData> = {
  deviceID: 'deviceID',
  deviceModel: 'model',
  deviceOS: 'osVersion',
  deviceManufacturer: 'manufacturer',
  deviceResolution: 'resolution',
  devicePlatform: 'platform',
  appName: 'appName',
  appVersion: 'appVersion',
};

export function setAppPreferences(data: DeviceData): void {
  const ignore = () => {};
  for (const [name, field] of Object.entries(preferenceFields)) {
    container.appPreferences?.store(ignore, ignore, name as PreferenceName, data[field]);
  }
}

/** The step that all pages of the app have in common. The page's own step follows it. */
export function onDeviceAppReady(): void {
  vq.hybrid = container.hybrid;
  if (isEmpty(vq.push)) vq.push = () => {};
  registerHandlers();
  const manager = VarnelDeviceManager.getInstance();
  globalThis.deviceManager = manager;
  manager.getDeviceData((text) => setAppPreferences(decode(text)));
  onDeviceReady();
}

/** From now on, the page writes no plain log lines. The other levels stay. */
export function onDeviceReady(): void {
  globalThis.varnelHybridUtil = new VarnelHybridUtil();
  Object.assign(console, { log() {} });
}

export const onPause = (): void => localStorage.setItem('Background', '1');
export const onResume = (): void => localStorage.setItem('Foreground', '1');

/** Events without an entry have no effect. */
const handlers: Partial<Record<LifeEvent, () => void>> = {
  deviceready: onDeviceAppReady,
  pause: onPause,
  resume: onResume,
  backbutton: onBackKeyDown,
};

/** Each page calls this when it has loaded. */
export function registerDeviceEvents(): void {
  for (const [event, run] of Object.entries(handlers)) container.on(event as LifeEvent, run);
  // Without this event, no page can do anything for the user.
  answerOf<void>((ready) => container.on('deviceready', ready), loadLimit).catch(tellStartFailure);
}

Object.assign(globalThis, {
  onDeviceAppReady,
  onDeviceReady,
  onPause,
  onResume,
  setAppPreferences,
});
