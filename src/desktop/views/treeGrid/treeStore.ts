import type { ListAnswer } from '#core/store/listAnswer';
import { isArray } from '#core/values/kinds';
import { Reader, type ReadRecords } from '../../toolkit/data/reader';
import type { Row } from '../../toolkit/data/row';
import type { Comparison, LoadOptions } from '../../toolkit/data/store';
import { GridStore, type GridStoreSettings } from '../list/store/gridStore';

/** A record of the server. Those below it are in the same answer, or are requested later. */
interface Branch {
  children?: Branch[] | null;
  leaf?: unknown;
  expanded?: boolean;
}

/** The state of a record in the tree. */
interface TreeState {
  parent?: object;
  /** The number of records above it. */
  depth: number;
  /** The records are numbered in the order in which they came. */
  number: number;
  isLeaf: boolean;
  /** True if the records below it have been loaded. */
  isFilled: boolean;
  isOpen: boolean;
}

/** The state of records that business code adds. They stand at the top. */
const addedState: TreeState = {
  depth: 0,
  number: Number.MAX_SAFE_INTEGER,
  isLeaf: true,
  isFilled: true,
  isOpen: false,
};

/** The server may leave out the list if there are no records below another one. */
class BranchReader extends Reader {
  override read(given: unknown): ReadRecords | undefined {
    const read = super.read(given);
    const { response } = (this.lastAnswer ?? {}) as Partial<ListAnswer>;
    return read ?? (response?.value && { records: [], total: 0 });
  }
}

/**
 * Holds the records of a tree as one list, each followed by those below it. Records below a closed one are hidden.
 * Only records with the same parent are sorted among one another.
 */
export class TreeStore extends GridStore {
  declare private states: WeakMap<object, TreeState>;
  declare private count: number;
  /**
   * Open rows that wait for the records below them. These are requested one after the other, since each load ends the
   * one before.
   */
  declare private missing: Row[];

  override construct(settings?: GridStoreSettings): void {
    this.states = new WeakMap();
    this.count = 0;
    this.missing = [];
    super.construct({ ...settings, remoteSort: false });
    this.reader = new BranchReader(this.reader.settings);
    this.hideClosed();
  }

  stateOf(row: Row): TreeState {
    return this.states.get(row.json as object) ?? addedState;
  }

  /** Opens or closes a row. When it first opens, the records below it are loaded. */
  toggle(row: Row): void {
    const state = this.stateOf(row);
    if (state.isLeaf) return;
    state.isOpen = !state.isOpen;
    this.hideClosed();
    if (!state.isOpen || state.isFilled || this.missing.includes(row)) return;
    if (this.missing.push(row) === 1) this.fillNext();
  }

  private fillNext(): void {
    const [row] = this.missing;
    if (!row) return;
    const state = this.stateOf(row);
    const callback = (rows: Row[], _options: LoadOptions | undefined, isLoaded: boolean) => {
      state.isFilled = isLoaded;
      state.isLeaf = isLoaded && rows.length === 0;
      // After a failure the row closes, so that the user can open it again.
      state.isOpen &&= isLoaded;
      this.fireEvent('update', this, row);
      this.missing.shift();
      this.fillNext();
    };
    const isSent = this.load({ params: { node: row.id }, add: true, callback });
    // Business code may have refused or already answered the load.
    if (!isSent && !state.isFilled) callback([], undefined, false);
  }

  override load(options: LoadOptions = {}): boolean {
    const isSent = super.load(options);
    // All rows are replaced.
    if (isSent && options.params?.node === undefined) this.missing = [];
    return isSent;
  }

  /** Does nothing, since all records of a branch come in one answer. */
  override loadNextPage(): boolean {
    return false;
  }

  protected override loadRecords(read: ReadRecords, options: LoadOptions): void {
    const { node } = options.params ?? {};
    const parent = node === undefined ? undefined : this.getById(node as string);
    const records = this.flatten(read.records as Branch[], parent?.json as object | undefined);
    super.loadRecords({ records, total: records.length }, options);
  }

  /** Inserts rows below the one that was opened. */
  override insert(position: number, rows: Row | Row[]): void {
    const [first] = [rows].flat();
    const above = first && this.stateOf(first)?.parent;
    const parent = this.rows.findIndex(({ json }) => json === above);
    super.insert(above && parent >= 0 ? parent + 1 : position, rows);
  }

  protected override comparison(): Comparison | undefined {
    const compare = super.comparison();
    if (!compare) return undefined;
    const rows = new Map(this.queryBy(() => true).map((row) => [row.json as object, row]));
    const paths = new Map<Row, Row[]>();
    const pathOf = (row: Row): Row[] => {
      const above = rows.get(this.stateOf(row).parent ?? row);
      const path = paths.get(row) ?? [...(above ? pathOf(above) : []), row];
      paths.set(row, path);
      return path;
    };
    return (one, other) => {
      const [path, otherPath] = [pathOf(one), pathOf(other)];
      const fork = path.findIndex((row, depth) => row !== otherPath[depth]);
      const [first, second] = [path[fork], otherPath[fork]];
      // One of the rows contains the other.
      if (!first || !second) return path.length - otherPath.length;
      return compare(first, second) || this.stateOf(first).number - this.stateOf(second).number;
    };
  }

  private hideClosed(): void {
    this.filterBy((row) => this.isShown(this.stateOf(row)));
  }

  private isShown({ parent }: TreeState): boolean {
    const above = parent && this.states.get(parent);
    return !above || (above.isOpen && this.isShown(above));
  }

  private flatten(branches: Branch[], parent?: object): Branch[] {
    const depth = parent ? (this.states.get(parent)?.depth ?? 0) + 1 : 0;
    return branches.flatMap((branch) => {
      const { children, leaf, expanded } = branch;
      this.states.set(branch, {
        parent,
        depth,
        number: this.count++,
        isLeaf: String(leaf) === 'true' || (isArray(children) && children.length === 0),
        isFilled: isArray(children),
        isOpen: String(expanded) === 'true' && isArray(children),
      });
      return [branch, ...this.flatten(isArray(children) ? children : [], branch)];
    });
  }
}
