import type { Fields } from '#core/store/storeRecord';
import type { ReadRecords } from '../../../toolkit/data/reader';
import { Row } from '../../../toolkit/data/row';
import type { LoadOptions } from '../../../toolkit/data/store';
import type { BufferedStore, BufferFields } from '../../../toolkit/grid/bufferedView';
import { GridStore, type GridStoreSettings } from '../store/gridStore';
import { type MergeSet, mergeRecords } from '../store/localAnswer';

/** Compares the texts and numbers of two records. A list inside a record always counts as different. */
function isSame(one: unknown, other: unknown): boolean {
  const [earlier, later] = [one, other] as Record<string, unknown>[];
  const names = Object.keys(later ?? {});
  return (
    names.length === Object.keys(earlier ?? {}).length &&
    names.every((name) => earlier?.[name] === later?.[name])
  );
}

/**
 * Holds a part of a long list, but counts all records. A load fetches the first part, and the view requests the
 * others as the user scrolls. These requests raise no events of a load.
 */
export class LiveStore extends GridStore implements BufferedStore {
  /** The indexes of the rows that have come since the last load of the whole list. */
  declare private known: WeakMap<Row, number>;
  /** Rows with changes of the user, which the buffer may no longer hold. */
  declare private changed: Row[];
  /** Rows that business code has added. They stand below those of the server, whose indexes don't change. */
  declare private joined: Row[];
  /** The field by which such a row is recognised when the server sends its record later. */
  private joinedBy?: string;
  /** The number of loads of the whole list. */
  declare private round: number;
  private buffering?: AbortController;

  override construct(settings?: GridStoreSettings): void {
    this.known = new WeakMap();
    this.changed = [];
    this.joined = [];
    this.round = 0;
    super.construct(settings);
    this.on('loadstart', () => this.buffering?.abort());
  }

  override load(options: LoadOptions = {}): boolean {
    const firstPart = { start: 0, limit: this.bufferSize };
    return super.load({ ...options, add: false, params: { ...options.params, ...firstPart } });
  }

  loadBuffer(params: BufferFields, end: (isLoaded: boolean) => void): void {
    if (this.isOutdated) {
      // The answer would belong to another list than the rows held.
      end(false);
      this.load();
      return;
    }
    const buffering = new AbortController();
    this.buffering = buffering;
    // The server doesn't know the rows that business code has added, so the part begins with one of its own.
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

  override changedRows(): Row[] {
    const rows = new Set([...this.changed, ...super.changedRows()]);
    return [...rows].filter(({ dirty }) => dirty);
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
    this.changed = this.changed.filter((other) => other !== row);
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

  /** Redraws the list when business code has added rows. `join` has already stored them. */
  protected override append(): void {
    this.hold(this.queryBy((row) => !this.joined.includes(row)));
    this.fireEvent('add', this, [], this.totalLength);
  }

  /** Holds rows of the server. */
  protected override hold(rows: Row[]): void {
    const { joined } = this;
    const end = this.first + rows.length;
    super.hold(end < this.totalLength ? rows : [...rows, ...joined]);
    this.totalLength = Math.max(this.totalLength, end) + joined.length;
    for (const [index, row] of rows.entries()) this.known.set(row, this.first + index);
    const next = this.totalLength - joined.length;
    for (const [index, row] of joined.entries()) this.known.set(row, next + index);
  }

  /** A record without an id gets one from its index, which is valid until the whole list is loaded again. */
  protected override idOf(record: unknown, index: number): string | number {
    return super.idOf(record, index) ?? `${this.round}/${this.first + index}`;
  }

  private begin(): void {
    this.buffering?.abort();
    this.known = new WeakMap();
    this.changed = [];
    this.joined = [];
    this.round += 1;
    this.first = 0;
  }

  private join(records: unknown[]): void {
    for (const record of records) {
      // The index would be no id here, since it changes with the server's records.
      const row = new Row({ ...(record as object) }, record, this.keyOf(record));
      row.store = this;
      this.joined.push(row);
    }
  }

  /** Drops the added rows whose records the server has sent itself. */
  private leave(sent: Fields[]): void {
    const { joinedBy = '' } = this;
    const values = new Set(sent.map((record) => record[joinedBy]));
    values.delete(undefined);
    this.joined = this.joined.filter((row) => !values.has(row.get(joinedBy)));
  }

  /** Holds the rows of another part. A record that has come again keeps its row, and with it the user's changes. */
  private takeBuffer({ records, total }: ReadRecords, start: number): void {
    this.changed = this.changedRows();
    const held = new Map(this.changed.map((row) => [this.known.get(row), row]));
    for (const [index, row] of this.rows.entries()) held.set(this.first + index, row);
    this.leave(records as Fields[]);
    this.first = start;
    this.totalLength = total;
    this.pagedTotal = total;
    this.hold(
      this.readAll(records).map((row, index) => {
        const earlier = held.get(start + index);
        return earlier && isSame(earlier.json, row.json) ? earlier : row;
      }),
    );
    // Where the server has another record by now, that one counts.
    this.changed = this.changed.filter(
      (row) => (this.getAt(this.known.get(row) ?? -1) ?? row) === row,
    );
  }
}
