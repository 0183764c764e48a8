/** Says where a row stands now. The index goes with the row. */
export interface RowPlace {
  readonly multiFormId: string;
  index?: number;
}

/** Follows rows for whoever waits for an answer about one, while the user may remove others. */
export class RowPlaces {
  private places: RowPlace[] = [];

  /** A row has the same place as long as it is there. */
  placeOf(multiFormId: string, index: number): RowPlace {
    const known = this.places.find(
      (place) => place.multiFormId === multiFormId && place.index === index,
    );
    if (known) return known;
    const place = { multiFormId, index };
    this.places.push(place);
    return place;
  }

  removeRow(multiFormId: string, removed: number): void {
    for (const place of this.places) {
      const { index } = place;
      if (place.multiFormId !== multiFormId || index === undefined || index < removed) continue;
      place.index = index === removed ? undefined : index - 1;
    }
    this.places = this.places.filter(({ index }) => index !== undefined);
  }
}
