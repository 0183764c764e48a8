import { vq } from '#core/root';

declare global {
  interface VqRoot {
    /** Holds the settings of position requests; times in milliseconds. */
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
  /** Returns whether polling goes on after a fix. */
  getTaskEnabled: () => true,
  getInterval: () => 300_000,
};

vq.geoLocationParams = geoLocationParams;
