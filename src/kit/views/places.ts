/** Describes where a pin of a map stands. */
export interface Place {
  latitude: number;
  longitude: number;
  address: string;
}

/** Returns the places in a view's records. A record without a position has none. */
export const placesIn = (records: unknown[]): Place[] =>
  (records as Record<string, unknown>[])
    .map(({ LATITUDE, LONGITUDE, ADDRESS }) => ({
      latitude: Number.parseFloat(String(LATITUDE)),
      longitude: Number.parseFloat(String(LONGITUDE)),
      address: String(ADDRESS ?? ''),
    }))
    .filter(({ latitude, longitude }) => Number.isFinite(latitude) && Number.isFinite(longitude));
