import { htmlDecode } from '#core/values/texts';

/** A place to which a pin on the map points. */
export interface Place {
  latitude: number;
  longitude: number;
  address: string;
}

/**
 * Returns the places in a view's records. A record without coordinates has none. The server writes
 * character references into addresses.
 */
export const placesIn = (records: unknown[]): Place[] =>
  (records as Record<string, unknown>[])
    .map(({ LATITUDE, LONGITUDE, ADDRESS }) => ({
      latitude: Number.parseFloat(String(LATITUDE)),
      longitude: Number.parseFloat(String(LONGITUDE)),
      address: htmlDecode(ADDRESS),
    }))
    .filter(({ latitude, longitude }) => Number.isFinite(latitude) && Number.isFinite(longitude));

/** Business code may describe a place like this, or as a list of latitude, longitude and title. */
export interface MarkedLocation {
  lat?: unknown;
  lng?: unknown;
  title?: unknown;
  /** The text below the pin. */
  label?: unknown;
  /** The address of a picture, which replaces the pin. */
  icon?: string;
  callback?(tapped: object): void;
}

export type GivenLocation = MarkedLocation | unknown[];

/** Returns the place of a location, unless it has no coordinates. */
export function placeOf(location: GivenLocation): Place | undefined {
  const [first, second, third] = Array.isArray(location) ? location : [];
  const { lat, lng, title } = location as MarkedLocation;
  const records = [{ LATITUDE: lat ?? first, LONGITUDE: lng ?? second, ADDRESS: title ?? third }];
  return placesIn(records)[0];
}
