import { LOGGER } from '#core/log/logger';
import { decode, encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { answerOf } from '../container/answerOf';
import { container } from '../container/container';
import { location } from '../facades/location/location';
import { pushNotification } from '../facades/pushNotification/pushNotification';
import { local } from '../facades/storage/webStorage';

export interface DeviceData {
  location: string;
  resolution: string;
  platform: string;
  osVersion: string;
  manufacturer: string;
  model: string;
  appVersion: string;
  appId: string;
  appName: string;
  deviceToken: string;
  deviceID: string;
}

type Receiver = (text: string) => void;

const storedKey = 'deviceData';
const volatileFields = ['osVersion', 'appVersion', 'location', 'deviceToken'] as const;

const store = (value: string) => local.setItem({ key: storedKey, value });
const inPixels = (length: number) => Math.round(length * devicePixelRatio);

/** Collects what the server and the support staff need to know about the phone and the app. */
export class VarnelDeviceManager {
  private static instance?: VarnelDeviceManager;

  /** The position at the start. */
  latitude = '';
  longitude = '';

  /**
   * These are empty until the phone's services have answered. Their order is that of the device
   * data.
   */
  private readonly held = {
    resolution: `${inPixels(screen.width)} x ${inPixels(screen.height)}`,
    platform: '',
    osVersion: '',
    manufacturer: '',
    model: '',
    appVersion: '',
    appId: '',
    appName: '',
    deviceToken: '',
    deviceID: '',
  };

  static getInstance(): VarnelDeviceManager {
    if (!VarnelDeviceManager.instance) {
      const instance = new VarnelDeviceManager();
      VarnelDeviceManager.instance = instance;
      instance.initiateMDM();
      setTimeout(() => instance.getModifiedDeviceData(), 200);
    }
    return VarnelDeviceManager.instance;
  }

  getDeviceID = (): string => this.held.deviceID;
  getResolution = (): string => this.held.resolution;
  getPlatform = (): string => this.held.platform;
  getOSVersion = (): string => this.held.osVersion;
  getManufacturer = (): string => this.held.manufacturer;
  getModel = (): string => this.held.model;
  getAppVersion = (): string => this.held.appVersion;
  getAppID = (): string => this.held.appId;
  getAppName = (): string => this.held.appName;
  getDeviceToken = (): string => this.held.deviceToken;

  /** Requests the device id again. If there is none, it is the empty text. */
  getDeviceInfo(callback: Receiver = () => {}): void {
    const keep = (deviceID?: string) => {
      this.held.deviceID = deviceID ?? '';
      callback(this.held.deviceID);
    };
    if (!container.uniqueId) keep();
    else {
      answerOf<string>((ok, fail) => container.uniqueId?.(ok, fail)).then(keep, () => keep());
    }
  }

  /** The phone's own time-out pauses while it asks for permission, so there is another one here. */
  getLocation(
    success: (position: GeolocationPosition) => void,
    failure: (error?: unknown) => void,
  ): void {
    const timeout = 500;
    let waiting = true;
    const once =
      <Given>(callback: (given: Given) => void) =>
      (given: Given) => {
        if (!waiting) return;
        waiting = false;
        callback(given);
      };
    setTimeout(() => {
      location.getCurrentLocation(
        { enableHighAccuracy: true, timeout },
        once(success),
        once(failure),
      );
      setTimeout(once(failure), timeout);
    }, 100);
  }

  /**
   * Calls back with the device data as JSON text. This cannot fail, so the failure callback is not
   * used.
   */
  getDeviceData(success: Receiver, _failure?: () => void): true {
    const give = (location: string) => {
      const answer = () => success(encode({ location, ...this.held } satisfies DeviceData));
      if (this.held.deviceID) answer();
      else this.getDeviceInfo(answer);
    };
    this.getLocation(
      ({ coords }) => give(`${coords.latitude} , ${coords.longitude}`),
      () => give(''),
    );
    return true;
  }

  /** Calls back with what has changed since the last start. On the first start, that is nothing. */
  getModifiedDeviceData(success: Receiver = () => {}, _failure?: () => void): true {
    if (isEmpty(local.getItem('isfirstlaunch'))) {
      local.setItem({ key: 'isfirstlaunch', value: false });
      return this.getDeviceData(store);
    }
    return this.getDeviceData((text) => {
      const current: DeviceData = decode(text);
      const stored: Partial<DeviceData> = decode(local.getItem(storedKey) || '{}');
      const changed = volatileFields.filter((name) => current[name] !== stored[name]);
      const changes = Object.fromEntries(changed.map((name) => [name, current[name]]));
      store(encode({ ...stored, ...changes }));
      success(encode({ deviceID: current.deviceID, ...changes }));
    });
  }

  refreshDeviceData(): true {
    return this.getDeviceData((text) => {
      if (text !== local.getItem(storedKey)) store(text);
    });
  }

  private initiateMDM(): void {
    const { held } = this;
    pushNotification.register(
      (token) => {
        held.deviceToken = token ?? '';
      },
      (error) => LOGGER.error('There is no push token', error),
    );
    this.getDeviceInfo();
    container.app?.version((version) => {
      held.appVersion = version;
    });
    container.app?.name((name) => {
      held.appName = name;
    });
    container.app?.packageName((name) => {
      held.appId = name;
    });
    setTimeout(() => this.findPosition(), 100);
    const { platform = '', version = '', manufacturer = '', model = '' } = container.device ?? {};
    Object.assign(held, { platform, osVersion: version, manufacturer, model });
  }

  private findPosition(): void {
    location.getCurrentLocation(
      { enableHighAccuracy: true },
      ({ coords }) => {
        this.latitude = String(coords.latitude);
        this.longitude = String(coords.longitude);
      },
      () => LOGGER.log('DeviceDataManager: Cannot find location'),
    );
  }
}

Object.assign(globalThis, { VarnelDeviceManager });
