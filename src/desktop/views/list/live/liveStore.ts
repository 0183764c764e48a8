import type { Fields } from '#core/store/storeRecord';
import type { ReadRecords } from '../../../toolkit/data/reader';
import { Row } from '../../../toolkit/data/row';
import type { LoadOptions } from '../../../toolkit/data/store';
import type { BufferedStore, BufferFields } from '../../../toolkit/grid/bufferedView';
import { GridStore, type GridStoreSettings } from '../store/gridStore';
import { type MergeSet, mergeRecords } from '../store/localAnswer';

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
  /** Has the places of the rows that have come since the whole list was loaded. */
  declare private known: WeakMap<Row, number>;
  /** Business code has added these. They stand below all those of the server, which keep their places. */
  declare private joined: Row[];
  /** Names the field by which the server's record is known when it comes for one of these. */
  declare private joinedBy?: string;
  /** Counts the loads of the whole list. */
  declare private round: number;
  declare private buffering?: AbortController;

  override construct(settings?: GridStoreSettings): void {
    this.known = new WeakMap();
    this.joined = [];
    this.round = 0;
    super.construct(settings);
    this.on('loadstart', () => this.buffering?.abort());
  }

  override load(options: LoadOptions = {}): boolean {
    const place = { start: 0, limit: this.bufferSize };
    return super.load({ ...options, add: false, params: { ...options.params, ...place } });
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
    // The server has none of the rows that have joined its own.
    const start = Math.max(0, Math.min(params.start, this.pagedTotal - 1));
    this.ask({ ...params, start }, buffering, (read) => {
      buffering.abort();
      if (read) this.takeBuffer(read, start);
      end(read !== undefined);
    });
  }

  override indexBeyond(row: Row): number | undefined {
    return this.known.get(row);
  }

  override loadData(data: unknown[], add = false): void {
    if (add) {
      this.join(data);
      super.loadRecords({ records: [], total: this.pagedTotal }, { add });
    } else {
      this.begin();
      super.loadData(data);
    }
  }

  override insert(position: number, rows: Row | Row[]): void {
    this.totalLength += [rows].flat().length;
    super.insert(position, rows);
  }

  override remove(row: Row): void {
    if (this.rows.includes(row)) this.totalLength -= 1;
    this.joined = this.joined.filter((other) => other !== row);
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

  protected override merge(read: ReadRecords, merging: MergeSet, held: unknown[]): ReadRecords {
    const known = [...held, ...read.records];
    this.joinedBy = merging.uniqueColumn ?? this.joinedBy;
    this.join(mergeRecords({ records: [], total: 0 }, merging, known).records);
    return read;
  }

  /** Rows only join those held when business code adds them, and `join` has taken them already. */
  protected override append(): void {
    this.hold(this.queryBy((row) => !this.joined.includes(row)));
    this.fireEvent('add', this, [], this.totalLength);
  }

  /** Takes rows of the server. */
  protected override hold(rows: Row[]): void {
    const { joined } = this;
    const end = this.first + rows.length;
    super.hold(end < this.totalLength ? rows : [...rows, ...joined]);
    this.totalLength = Math.max(this.totalLength, end) + joined.length;
    for (const [place, row] of rows.entries()) this.known.set(row, this.first + place);
    const next = this.totalLength - joined.length;
    for (const [place, row] of joined.entries()) this.known.set(row, next + place);
  }

  /** Records that can't be told apart otherwise are known by their place, until the list is loaded anew. */
  protected override idOf(record: unknown, place: number): string | number {
    return super.idOf(record, place) ?? `${this.round}/${this.first + place}`;
  }

  private begin(): void {
    this.buffering?.abort();
    this.known = new WeakMap();
    this.joined = [];
    this.round += 1;
    this.first = 0;
  }

  private join(records: unknown[]): void {
    for (const record of records) {
      // Their places change with what the server has.
      const row = new Row({ ...(record as object) }, record, super.idOf(record, 0));
      row.store = this;
      this.joined.push(row);
    }
  }

  /** The server has sent some of the records that business code has added. */
  private leave(sent: Fields[]): void {
    const { joinedBy = '' } = this;
    const values = new Set(sent.map((record) => record[joinedBy]));
    values.delete(undefined);
    this.joined = this.joined.filter((row) => !values.has(row.get(joinedBy)));
  }

  /** A record that has come again stays the same row, with what the user has changed in it. */
  private takeBuffer({ records, total }: ReadRecords, start: number): void {
    const held = new Map(this.rows.map((row, place) => [this.first + place, row]));
    this.leave(records as Fields[]);
    this.first = start;
    this.totalLength = total;
    this.pagedTotal = total;
    this.hold(
      this.readAll(records).map((row, place) => {
        const earlier = held.get(start + place);
        return earlier && isSame(earlier.json, row.json) ? earlier : row;
      }),
    );
  }
}
