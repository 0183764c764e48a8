import type { ListAnswer } from '#core/store/listAnswer';
import { isArray } from '#core/values/kinds';
import { Reader, type ReadRecords } from '../../toolkit/data/reader';
import type { Row } from '../../toolkit/data/row';
import type { Comparison, LoadOptions } from '../../toolkit/data/store';
import { GridStore, type GridStoreSettings } from '../list/store/gridStore';

/** The server may nest a record with those below it, or send them once they are asked for. */
interface Branch {
  children?: Branch[] | null;
  leaf?: unknown;
  expanded?: boolean;
}

/** Says where a record stands. */
interface Place {
  parent?: object;
  /** Counts the records above it. */
  depth: number;
  /** Numbers the records as they have come. */
  number: number;
  isLeaf: boolean;
  /** The records below it are there. */
  isFilled: boolean;
  isOpen: boolean;
}

/** Business code may add records of its own, which stand at the top. */
const ownPlace: Place = {
  depth: 0,
  number: Number.MAX_SAFE_INTEGER,
  isLeaf: true,
  isFilled: true,
  isOpen: false,
};

/** The server may leave out the list when nothing stands below a record. */
class BranchReader extends Reader {
  override read(given: unknown): ReadRecords | undefined {
    const read = super.read(given);
    const { response } = (this.lastAnswer ?? {}) as Partial<ListAnswer>;
    return read ?? (response?.value && { records: [], total: 0 });
  }
}

/**
 * Holds the records of a tree as one list, each followed by those below it. What stands below a closed record is
 * hidden. The rows beside one another are sorted among themselves.
 */
export class TreeStore extends GridStore {
  declare private places: WeakMap<object, Place>;
  declare private count: number;
  /** Are open, and what stands below them is asked for one by one, since a load ends an earlier one. */
  declare private missing: Row[];

  override construct(settings?: GridStoreSettings): void {
    this.places = new WeakMap();
    this.count = 0;
    this.missing = [];
    super.construct({ ...settings, remoteSort: false });
    this.reader = new BranchReader(this.reader.settings);
    this.hideClosed();
  }

  placeOf(row: Row): Place {
    return this.places.get(row.json as object) ?? ownPlace;
  }

  /** Opens or closes a row. What stands below it is asked for when it is missing. */
  toggle(row: Row): void {
    const place = this.placeOf(row);
    if (place.isLeaf) return;
    place.isOpen = !place.isOpen;
    this.hideClosed();
    if (!place.isOpen || place.isFilled || this.missing.includes(row)) return;
    if (this.missing.push(row) === 1) this.fillNext();
  }

  private fillNext(): void {
    const [row] = this.missing;
    if (!row) return;
    const place = this.placeOf(row);
    const callback = (rows: Row[], _options: LoadOptions | undefined, isLoaded: boolean) => {
      place.isFilled = isLoaded;
      place.isLeaf = isLoaded && rows.length === 0;
      // A closed row can be opened again.
      place.isOpen &&= isLoaded;
      this.fireEvent('update', this, row);
      this.missing.shift();
      this.fillNext();
    };
    const isSent = this.load({ params: { node: row.id }, add: true, callback });
    // Business code may have refused the load, or answered it already.
    if (!isSent && !place.isFilled) callback([], undefined, false);
  }

  override load(options: LoadOptions = {}): boolean {
    const isSent = super.load(options);
    // All rows come anew.
    if (isSent && options.params?.node === undefined) this.missing = [];
    return isSent;
  }

  /** All records of a branch come at once. */
  override loadNextPage(): boolean {
    return false;
  }

  protected override loadRecords(read: ReadRecords, options: LoadOptions): void {
    const { node } = options.params ?? {};
    const parent = node === undefined ? undefined : this.getById(node as string);
    const records = this.flatten(read.records as Branch[], parent?.json as object | undefined);
    super.loadRecords({ records, total: records.length }, options);
  }

  /** Rows that come later stand below the one that was opened. */
  override insert(position: number, rows: Row | Row[]): void {
    const [first] = [rows].flat();
    const above = first && this.placeOf(first)?.parent;
    const parent = this.rows.findIndex(({ json }) => json === above);
    super.insert(above && parent >= 0 ? parent + 1 : position, rows);
  }

  protected override comparison(): Comparison | undefined {
    const compare = super.comparison();
    if (!compare) return undefined;
    const rows = new Map(this.queryBy(() => true).map((row) => [row.json as object, row]));
    const paths = new Map<Row, Row[]>();
    const pathOf = (row: Row): Row[] => {
      const above = rows.get(this.placeOf(row).parent ?? row);
      const path = paths.get(row) ?? [...(above ? pathOf(above) : []), row];
      paths.set(row, path);
      return path;
    };
    return (one, other) => {
      const [path, otherPath] = [pathOf(one), pathOf(other)];
      const fork = path.findIndex((row, depth) => row !== otherPath[depth]);
      const [first, second] = [path[fork], otherPath[fork]];
      // One of them stands above the other.
      if (!first || !second) return path.length - otherPath.length;
      return compare(first, second) || this.placeOf(first).number - this.placeOf(second).number;
    };
  }

  private hideClosed(): void {
    this.filterBy((row) => this.isShown(this.placeOf(row)));
  }

  private isShown({ parent }: Place): boolean {
    const above = parent && this.places.get(parent);
    return !above || (above.isOpen && this.isShown(above));
  }

  private flatten(branches: Branch[], parent?: object): Branch[] {
    const depth = parent ? (this.places.get(parent)?.depth ?? 0) + 1 : 0;
    return branches.flatMap((branch) => {
      const { children, leaf, expanded } = branch;
      this.places.set(branch, {
        parent,
        depth,
        number: this.count++,
        isLeaf: String(leaf) === 'true' || (isArray(children) && children.length === 0),
        isFilled: isArray(children),
        isOpen: Boolean(expanded) && isArray(children),
      });
      return [branch, ...this.flatten(isArray(children) ? children : [], branch)];
    });
  }
}
