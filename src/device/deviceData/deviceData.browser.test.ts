import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { decode } from '#core/values/encoding';
import { container } from '../container/container';
import { registerHandlers } from '../facades/registerHandlers';
import { loadDetailsFromXML } from '../settings/settings';
import { deviceFields } from './deviceFields';
import { type DeviceData, VarnelDeviceManager } from './deviceManager';

const setPhone = (name: string, value: unknown) =>
  localStorage.setItem(`phone.${name}`, JSON.stringify(value));

const located = vi.spyOn(navigator.geolocation, 'getCurrentPosition');
const refuse = (_ok: PositionCallback, fail?: PositionErrorCallback | null) =>
  fail?.({} as GeolocationPositionError);
const standAt = (latitude: number, longitude: number) => (ok: PositionCallback) =>
  ok({ coords: { latitude, longitude } } as GeolocationPosition);

/** Simulates a restart: the app creates a new manager, and the phone's services have answered. */
async function start() {
  Reflect.set(VarnelDeviceManager, 'instance', undefined);
  registerHandlers();
  const manager = VarnelDeviceManager.getInstance();
  await vi.advanceTimersByTimeAsync(50);
  return manager;
}

/** After this, all earlier requests have been answered, including the check at each start. */
const pass = () => vi.advanceTimersByTimeAsync(1000);

async function dataOf(manager: VarnelDeviceManager): Promise<DeviceData> {
  const given = vi.fn();
  manager.getDeviceData(given);
  await pass();
  expect(given).toHaveBeenCalledOnce();
  return decode(given.mock.calls[0]?.[0]);
}

const stored = () => decode(localStorage.getItem('deviceData') ?? 'null');

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('devicePixelRatio', 3);
  vi.stubGlobal('screen', { width: 360, height: 780 });
  setPhone('device', {
    platform: 'Android',
    version: '10.1',
    manufacturer: 'Acme',
    model: 'A&B 1',
    uuid: 'uuid-1',
  });
  setPhone('uniqueId', 'dev-1');
  setPhone('app', { version: '2.0.1', name: 'Zav', packageName: 'org.example.zav' });
  setPhone('pushToken', ' tok ');
  located.mockImplementation(refuse);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
});

test('the sign-on address tells of the phone, each value safe in a query', async () => {
  await commands.answerRequests('/Hybrid.xml', { body: '<a><client-id>1000</client-id></a>' });
  loadDetailsFromXML();
  const fields = deviceFields(JSON.stringify(await dataOf(await start())));
  expect(fields).toBe(
    'isHybrid=H&DEVICE_ID=dev-1&OS_VERSION=10.1&MAJOR_OS_VERSION=1&APP_VERSION=2.0.1&PUSH_TOKEN=tok' +
      '&APP_ID=org.example.zav&APP_NAME=Zav&LOCATION=&MANUFACTURER=Acme&MODEL=A%26B%201' +
      '&PLATFORM=Android&RESOLUTION=1080%20x%202340&client_id=1000',
  );
});

test('services that fail or never answer leave empty texts, and the data still arrive', async () => {
  setPhone('uniqueId', { failure: 'refused' });
  setPhone('pushToken', { failure: 'no service' });
  const manager = await start();
  expect(await dataOf(manager)).toMatchObject({ deviceID: '', deviceToken: '', location: '' });
  setPhone('uniqueId', 'dev-2');
  located.mockImplementation(() => {});
  expect((await dataOf(manager)).deviceID).toBe('dev-2');
  const { uniqueId } = container;
  delete container.uniqueId;
  expect((await dataOf(await start())).deviceID).toBe('');
  container.uniqueId = () => {};
  const given = vi.fn();
  (await start()).getDeviceData(given);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(given).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('"deviceID":""'));
  container.uniqueId = uniqueId;
});

test('a start tells what has changed since the last one', async () => {
  const success = vi.fn();
  (await start()).getModifiedDeviceData(success);
  await pass();
  expect(localStorage.getItem('isfirstlaunch')).toBe('false');
  expect(stored()).toMatchObject({ appVersion: '2.0.1', location: '' });
  expect(success).not.toHaveBeenCalled();

  setPhone('app', { version: '3', name: 'New name', packageName: 'org.example.zav' });
  located.mockImplementation(standAt(12.5, -3));
  const second = await start();
  second.getModifiedDeviceData(success);
  await pass();
  const changes = { appVersion: '3', location: '12.5 , -3' };
  expect(success).toHaveBeenCalledOnce();
  expect(decode(success.mock.calls[0]?.[0])).toEqual({ deviceID: 'dev-1', ...changes });
  expect(stored()).toMatchObject({ ...changes, appName: 'Zav' });

  second.refreshDeviceData();
  await pass();
  expect(stored().appName).toBe('New name');
});
