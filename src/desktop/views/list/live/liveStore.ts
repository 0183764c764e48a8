import type { ReadRecords } from '../../../toolkit/data/reader';
import type { Row } from '../../../toolkit/data/row';
import type { LoadOptions } from '../../../toolkit/data/store';
import type { BufferedStore, BufferFields } from '../../../toolkit/grid/bufferedView';
import { GridStore, type GridStoreSettings } from '../store/gridStore';

/** Records hold texts and numbers. A list inside of one counts as another. */
function isSame(one: unknown, other: unknown): boolean {
  const [earlier, later] = [one, other] as Record<string, unknown>[];
  const names = Object.keys(later ?? {});
  return (
    names.length === Object.keys(earlier ?? {}).length &&
    names.every((name) => earlier?.[name] === later?.[name])
  );
}

/**
 * Holds a part of a long list, which it counts among all records. A load brings the first part, and the view asks
 * for the others as the user scrolls. Nobody else hears of these.
 */
export class LiveStore extends GridStore implements BufferedStore {
  /** Has the rows that have come since the whole list was loaded. */
  declare private known: WeakSet<Row>;
  /** Counts the loads of the whole list. */
  declare private round: number;
  declare private buffering?: AbortController;

  override construct(settings?: GridStoreSettings): void {
    this.known = new WeakSet();
    this.round = 0;
    super.construct(settings);
    this.on('loadstart', () => this.buffering?.abort());
  }

  override load(options: LoadOptions = {}): boolean {
    const place = { start: 0, limit: this.bufferSize };
    return super.load({ ...options, params: { ...options.params, ...place } });
  }

  loadBuffer(params: BufferFields, end: (isLoaded: boolean) => void): void {
    if (this.isOutdated) {
      // No part of another list may join the rows held.
      end(false);
      this.load();
      return;
    }
    const buffering = new AbortController();
    this.buffering = buffering;
    this.ask(params, buffering, (read) => {
      buffering.abort();
      if (read) this.takeBuffer(read, params.start);
      end(read !== undefined);
    });
  }

  override hasBeyond(row: Row): boolean {
    return this.known.has(row);
  }

  override loadData(data: unknown[], add = false): void {
    if (!add) this.begin();
    super.loadData(data, add);
  }

  override insert(position: number, rows: Row | Row[]): void {
    this.totalLength += [rows].flat().length;
    super.insert(position, rows);
  }

  override remove(row: Row): void {
    if (this.rows.includes(row)) this.totalLength -= 1;
    super.remove(row);
  }

  override removeAll(): void {
    this.begin();
    this.totalLength = 0;
    super.removeAll();
  }

  protected override loadRecords(read: ReadRecords, options: LoadOptions): void {
    if (!options.add) this.begin();
    super.loadRecords(read, options);
  }

  protected override hold(rows: Row[]): void {
    super.hold(rows);
    // Business code may have added some of its own.
    this.totalLength = Math.max(this.totalLength, this.first + rows.length);
    for (const row of rows) this.known.add(row);
  }

  /** Records that can't be told apart otherwise are known by their place, until the list is loaded anew. */
  protected override idOf(record: unknown, place: number): string | number {
    return super.idOf(record, place) ?? `${this.round}/${this.first + place}`;
  }

  private begin(): void {
    this.buffering?.abort();
    this.known = new WeakSet();
    this.round += 1;
    this.first = 0;
  }

  /** A record that has come again stays the same row, with what the user has changed in it. */
  private takeBuffer({ records, total }: ReadRecords, start: number): void {
    const held = new Map(this.rows.map((row, place) => [this.first + place, row]));
    this.first = start;
    this.totalLength = total;
    this.hold(
      this.readAll(records).map((row, place) => {
        const earlier = held.get(start + place);
        return earlier && isSame(earlier.json, row.json) ? earlier : row;
      }),
    );
  }
}
