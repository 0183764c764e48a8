import { vq } from '#core/root';

declare global {
  interface VqRoot {
    /** The settings of position requests. Times are in milliseconds. */
    geoLocationParams: typeof geoLocationParams;
  }
}

export const defaultPositionOptions: PositionOptions = {
  maximumAge: 60_000,
  timeout: 30_000,
  enableHighAccuracy: false,
};

const geoLocationParams = {
  getMaximumAge: () => defaultPositionOptions.maximumAge,
  getTimeout: () => defaultPositionOptions.timeout,
  getAccuracy: () => defaultPositionOptions.enableHighAccuracy,
  /** Returns whether polling continues after a position has been found. */
  getTaskEnabled: () => true,
  getInterval: () => 300_000,
};

vq.geoLocationParams = geoLocationParams;
