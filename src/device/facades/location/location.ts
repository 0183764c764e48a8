import type { Position } from '#core/needs';
import { vq } from '#core/root';
import { isEmpty, isObject } from '#core/values/kinds';
import { createFacade } from '../facade';
import { defaultPositionOptions } from './geoLocationParams';

type Located = (position: GeolocationPosition) => void;
type NotLocated = (error: GeolocationPositionError | 'POSITION_UNAVAILABLE') => void;

export interface LocationOperations {
  getCurrentLocation(
    options?: PositionOptions,
    success?: Located,
    error?: NotLocated,
    scope?: unknown,
  ): void;
  /** The callback gets both positions and errors. The watch ends with the page. */
  watchLocationChanges(
    options?: PositionOptions,
    callback?: Located & NotLocated,
    scope?: unknown,
  ): void;
}

let position: Position = { latitude: '', longitude: '' };

function locationChanged(latitude: Position['latitude'], longitude: Position['longitude']): void {
  position = { latitude, longitude };
}

const withDefaults = {
  quiet: true,
  pass: (options?: PositionOptions, ...others: unknown[]) => [
    isObject(options) && !isEmpty(options)
      ? { ...defaultPositionOptions, ...options }
      : defaultPositionOptions,
    ...others,
  ],
};

const { setHandler, ...operations } = createFacade<LocationOperations>(
  'location',
  { getCurrentLocation: withDefaults, watchLocationChanges: withDefaults },
  locationChanged,
);

/**
 * Keeps the last known position, which is sent with server calls, and passes on requests for new
 * ones.
 */
export const location = {
  ...operations,
  setGeoLocationHandler: setHandler,
  locationChanged,
  getGeoLocation: () => position,
};

vq.env.location = location;
