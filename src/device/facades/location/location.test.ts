import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { defaultPositionOptions } from './geoLocationParams';
import { location } from './location';
import { DefaultLocationDetector } from './locationDetector';

const interval = vq.geoLocationParams.getInterval();
const getCurrentPosition = vi.fn<Geolocation['getCurrentPosition']>();
const at = (latitude: number, longitude: number) =>
  ({ coords: { latitude, longitude } }) as GeolocationPosition;
/** Answers the request of this number, from 0. */
const answer = (request: number, position: GeolocationPosition) =>
  getCurrentPosition.mock.calls[request]?.[0](position);

beforeEach(() => {
  vi.useFakeTimers();
  getCurrentPosition.mockReset();
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } });
});

afterEach(() => {
  location.setGeoLocationHandler({});
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('the position comes at once, and again after two intervals, then after each', () => {
  expect(needs.position).toEqual({ latitude: '', longitude: '' });
  location.setGeoLocationHandler(new DefaultLocationDetector());
  answer(0, at(18.5, 73.8));
  expect(needs.position).toEqual({ latitude: 18.5, longitude: 73.8 });
  vi.advanceTimersByTime(2 * interval - 1);
  expect(getCurrentPosition).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  expect(getCurrentPosition.mock.calls.map((given) => given[2])).toEqual([
    { maximumAge: 3000, timeout: 500000, enableHighAccuracy: false },
    { maximumAge: 60000, timeout: 30000, enableHighAccuracy: false },
  ]);
  vi.advanceTimersByTime(interval / 2);
  answer(1, at(0, 73.8));
  expect(needs.position).toEqual({ latitude: '', longitude: '' });
  vi.advanceTimersByTime(interval - 1);
  expect(getCurrentPosition).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(1);
  expect(getCurrentPosition).toHaveBeenCalledTimes(3);
});

test('without polling it asks until one request succeeds', () => {
  vi.spyOn(vq.geoLocationParams, 'getTaskEnabled').mockReturnValue(false);
  location.setGeoLocationHandler(new DefaultLocationDetector());
  vi.advanceTimersByTime(4 * interval);
  expect(getCurrentPosition).toHaveBeenCalledTimes(4);
  answer(3, at(1, 2));
  vi.advanceTimersByTime(4 * interval);
  expect(getCurrentPosition).toHaveBeenCalledTimes(4);
  expect(vi.getTimerCount()).toBe(0);
});

test('a replaced detector stops, even when its last request is still under way', () => {
  location.setGeoLocationHandler(new DefaultLocationDetector());
  vi.advanceTimersByTime(2 * interval);
  location.setGeoLocationHandler({});
  answer(1, at(1, 2));
  expect(vi.getTimerCount()).toBe(0);
});

test.each([
  [undefined, defaultPositionOptions],
  [{}, defaultPositionOptions],
  ['fast', defaultPositionOptions],
  [{ timeout: 500 }, { ...defaultPositionOptions, timeout: 500 }],
])('options %o are laid over the defaults', (options, expected) => {
  const getCurrentLocation = vi.fn();
  location.setGeoLocationHandler({ getCurrentLocation });
  location.getCurrentLocation(options as PositionOptions);
  expect(getCurrentLocation.mock.calls).toEqual([[expected]]);
});

test('a web view without positions says so to whoever asks', () => {
  vi.stubGlobal('navigator', {});
  location.setGeoLocationHandler(new DefaultLocationDetector());
  const [success, error] = [vi.fn(), vi.fn()];
  const scope = {};
  location.getCurrentLocation({}, success, error, scope);
  location.watchLocationChanges({}, error, scope);
  expect(error.mock.calls).toEqual([['POSITION_UNAVAILABLE'], ['POSITION_UNAVAILABLE']]);
  expect(error.mock.contexts).toEqual([scope, scope]);
  expect(success).not.toHaveBeenCalled();
});
