import { isArray } from '#core/values/kinds';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { Column, type ColumnEntry, createColumn } from './column';
import { type ColumnGroup, type GroupedColumn, groupColumns } from './columnGroups';

export interface ColumnModelSettings extends EmitterSettings {
  columns?: ColumnEntry[];
  /** Settings that all columns share. A column's own settings win. */
  defaults?: object;
  grpColumns?: GroupedColumn[];
}

/** A cell is so many pixels wider than the `width` of its column. */
export const cellFrame = 2;

/**
 * The columns of a grid in their order. All parts that draw them listen to the model's events. Leading columns that
 * are locked stay in sight while the others scroll sideways.
 */
export class ColumnModel extends Emitter {
  declare columns: Column[];
  declare defaults: object;
  /** Groups of columns with a header of their own. They stand in the order of their columns. */
  grpColumns?: GroupedColumn[];

  constructor(settings?: ColumnEntry[] | ColumnModelSettings) {
    super(settings);
  }

  override construct(settings: ColumnEntry[] | ColumnModelSettings = []): void {
    const { columns = [], ...members }: ColumnModelSettings = isArray(settings)
      ? { columns: settings }
      : settings;
    super.construct(members);
    this.defaults ??= {};
    this.setConfig(columns, true);
  }

  /** Replaces all columns. The first columns come without an event. */
  setConfig(config: ColumnEntry[], initial = false): void {
    this.columns = config.flatMap((entry) => {
      const described = entry instanceof Column ? entry : { ...this.defaults, ...entry };
      return createColumn(described) ?? [];
    });
    if (!initial) this.fireEvent('configchange', this);
  }

  count(visibleOnly = false): number {
    return visibleOnly ? this.columns.filter(({ hidden }) => !hidden).length : this.columns.length;
  }

  columnAt(position: number): Column | undefined {
    return this.columns[position];
  }

  columnById(id: string): Column | undefined {
    return this.columns.find((column) => column.id === id);
  }

  /** This method and the next return -1 when there is no such column. */
  getIndexById(id: string): number {
    return this.columns.findIndex((column) => column.id === id);
  }

  indexOfField(dataIndex: string): number {
    return this.columns.findIndex((column) => column.dataIndex === dataIndex);
  }

  setHeader(position: number, header: string, quiet = false): void {
    this.change(position, 'header', header, quiet ? undefined : 'headerchange');
  }

  /** Sets the tip of a column's header. */
  setTip(position: number, tip: string, quiet = false): void {
    this.change(position, 'tooltip', tip, quiet ? undefined : 'headerchange');
  }

  getWidth(position: number): number {
    return this.columnAt(position)?.width ?? 0;
  }

  setWidth(position: number, width: number, quiet = false): void {
    this.change(position, 'width', width, quiet ? undefined : 'widthchange');
  }

  isHidden(position: number): boolean {
    return Boolean(this.columnAt(position)?.hidden);
  }

  setHidden(position: number, hidden: boolean, quiet = false): void {
    if (this.isHidden(position) === hidden) return;
    this.change(position, 'hidden', hidden, quiet ? undefined : 'hiddenchange');
  }

  isLocked(position: number): boolean {
    return this.columnAt(position)?.locked === true;
  }

  /** Says whether the user can lock or unlock the column. */
  canLockChange(position: number): boolean {
    return this.columnAt(position)?.lockfixed !== true;
  }

  setLocked(position: number, locked: boolean, quiet = false): void {
    if (this.isLocked(position) === locked) return;
    this.change(position, 'locked', locked, quiet ? undefined : 'columnlockchange');
  }

  /** Returns the number of leading locked columns. A locked column after an unlocked one scrolls. */
  getLockedCount(): number {
    const firstUnlocked = this.columns.findIndex((_, position) => !this.isLocked(position));
    return firstUnlocked < 0 ? this.columns.length : firstUnlocked;
  }

  getTotalLockedWidth(): number {
    return this.columns
      .filter(({ locked, hidden }) => locked === true && !hidden)
      .reduce((total, { width }) => total + width, 0);
  }

  /**
   * Moves a column to the position of another one. One that crosses the edge of the locked columns is locked or
   * unlocked.
   */
  moveColumn(from: number, to: number): void {
    const column = this.columnAt(from);
    if (!column || from === to) return;
    const isLocked = this.isLocked(to);
    if (from < to ? !isLocked : isLocked) this.setLocked(from, isLocked, true);
    const others = this.columns.filter((other) => other !== column);
    this.columns = [...others.slice(0, to), column, ...others.slice(to)];
    this.fireEvent('columnmoved', this, from, to);
  }

  /** Returns the headers of the upper row. Without groups, each column has its own. */
  getGroups(): ColumnGroup[] {
    return groupColumns(this.columns, this.grpColumns);
  }

  /** Moves a group to the position of another one. It is then locked or unlocked like the columns there. */
  moveGroup(from: number, to: number): void {
    const groups = this.getGroups();
    const [moved, target] = [groups[from], groups[to]];
    if (!moved || !target || from === to) return;
    const isLocked = target.columns[0]?.locked === true;
    if (from < to ? !isLocked : isLocked) {
      for (const column of moved.columns) column.locked = isLocked;
    }
    groups.splice(from, 1);
    groups.splice(to, 0, moved);
    this.columns = groups.flatMap(({ columns }) => columns);
    const indexes = new Map(groups.map(({ id }, index) => [id, index]));
    const indexOf = ({ id }: GroupedColumn) => indexes.get(id) ?? groups.length;
    this.grpColumns?.sort((one, other) => indexOf(one) - indexOf(other));
    this.fireEvent('columnmoved', this, from, to);
  }

  getTotalWidth(withHidden = false): number {
    return this.columns
      .filter(({ hidden }) => withHidden || !hidden)
      .reduce((total, { width }) => total + width + cellFrame, 0);
  }

  private change(
    position: number,
    member: 'header' | 'tooltip' | 'width' | 'hidden' | 'locked',
    value: string | number | boolean,
    event?: string,
  ): void {
    const column = this.columnAt(position);
    if (!column || column[member] === value) return;
    Object.assign(column, { [member]: value });
    if (event) this.fireEvent(event, this, position, value);
  }
}
