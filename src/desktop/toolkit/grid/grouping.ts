import { isSecondTap } from '#core/events/secondTap';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { controlAt } from '#kit/document/markup/controls';
import type { Row } from '../data/row';
import { cellText } from './cellText';
import { isOwn } from './gridPresses';
import type { RowsSettings } from './gridRows';
import { groupLink } from './groupingHeader';
import { useGroupKey } from './groupingKeys';
import { GroupingRows, type RowGroup } from './groupingRows';
import type { RowDrawing } from './rowDrawing';
import { RowSelection } from './rowSelection';
import type { TableView } from './tableView';
import './grouping.css';

/** Shown for a missing value. */
const noValue = '--';

/** Which groups are open before the user has touched them. */
export type OpenGroups = 'none' | 'first' | 'all';

/**
 * Lets the user open and close the groups of a grid, and select their rows. A view has it beside its rows, which
 * the store keeps together by group.
 *
 * The grid raises "groupmousedown", "groupclick", "groupdblclick" and "groupcontextmenu" (grid, field, value,
 * event).
 */
export class Grouping {
  /** For each group, by its id, whether the user or the grid has opened or closed it. */
  readonly state: Record<string, boolean> = {};
  readonly rows: GroupingRows;
  /** True while a call to mark the groups is waiting, since several rows may change at once. */
  private isMarking = false;

  constructor(
    private readonly view: TableView,
    private readonly opened: OpenGroups,
    drawing: RowDrawing,
    settings: RowsSettings,
  ) {
    const { grid } = view;
    const selection = grid.getSelectionModel();
    this.rows = new GroupingRows(drawing, {
      ...settings,
      hasLinks: selection instanceof RowSelection && !selection.singleSelect,
      field: () => grid.getStore().getGroupState(),
      isOpen: ({ id }) => this.state[id] ?? opened === 'all',
      titleOf: (group) => this.titleOf(group),
      columnCount: () => grid.getColumnModel().columns.length,
    });
    // Added first, so that the selection and the widget don't act on a key that was meant for a group.
    view.listen(grid, 'keydown', (event: KeyboardEvent) => useGroupKey(this, view, event));
    view.listen(selection, 'selectionchange', () => this.markLater());
    view.listen(view, 'refresh', () => this.markLinks());
    view.listen(view, 'headerdraw', () => this.rows.writeTitles());
  }

  /** A press on a group raises the events of a row, but not those of a cell. */
  initEvents(): void {
    for (const name of ['mousedown', 'click', 'dblclick', 'contextmenu'] as const) {
      this.view.listen(
        this.view.table,
        name,
        everyTap((event) => this.press(name, event)),
      );
    }
  }

  /** The index of each group's first row in the store, by the id of the group. */
  get groupingIndex(): Record<string, number> {
    return Object.fromEntries(this.rows.groups.map(({ id, first }) => [id, first]));
  }

  get firstLine(): HTMLElement | undefined {
    return this.rows.groups[0]?.header.line ?? this.rows.lineOf(0);
  }

  isOpen({ header }: RowGroup): boolean {
    return header.line.ariaExpanded === 'true';
  }

  toggle(group: RowGroup, isOpen = !this.isOpen(group)): void {
    if (isOpen === this.isOpen(group)) return;
    this.state[group.id] = isOpen;
    this.rows.showGroup(group);
    if (!isOpen) return;
    // Raises the event that gives selected cells their mark.
    const { view } = this;
    for (const [index, record] of group.records.entries()) {
      view.fireEvent('rowupdated', view, group.first + index, record);
    }
  }

  /** Opens the first group after each load, even if the user has closed it. */
  openFirst(): void {
    const [first] = this.rows.groups;
    if (first && this.opened === 'first') this.toggle(first, true);
  }

  /** Opens the group of a row, so that the row can be shown. */
  openAround(row: number): void {
    const group = this.rows.groupAt(row);
    if (group) this.toggle(group, true);
  }

  /** Selects the rows of a group besides the others, or deselects them if all are selected. */
  toggleSelection({ records, first }: RowGroup): void {
    const selection = this.view.grid.getSelectionModel();
    if (!(selection instanceof RowSelection) || selection.singleSelect) return;
    const hasOthers = records.some((record) => !selection.isSelected(record));
    if (hasOthers) selection.selectRecords(records, true);
    else for (const index of records.keys()) selection.deselectRow(first + index);
    this.markLinks();
  }

  private press(name: string, event: MouseEvent): void {
    const { view, rows } = this;
    const { grid, table } = view;
    const target = event.target as Element;
    const group = isOwn(table, event) && rows.groupOf(target);
    if (!group) return;
    const isPress = name === 'mousedown' && event.button === 0;
    if (isPress) view.focus.focus(group.header.line);
    if (isPress && controlAt(target, `.${groupLink}`)) {
      this.toggleSelection(group);
      return;
    }
    grid.fireEvent(`group${name}`, grid, grid.getStore().getGroupState(), group.value, event);
    // A hasty second press would close the group again.
    if (isPress && !isSecondTap(event)) this.toggle(group);
  }

  private markLater(): void {
    if (this.isMarking) return;
    this.isMarking = true;
    queueMicrotask(() => {
      this.isMarking = false;
      this.markLinks();
    });
  }

  private markLinks(): void {
    const selection = this.view.grid.getSelectionModel();
    for (const { header, records } of this.rows.groups) {
      header.markSelected(records.every((record) => selection.isSelected(record)));
    }
  }

  /** Returns the group's value as the column's cells show it, without links and pictures. */
  private titleOf({ records, first, value }: RowGroup): string {
    const { grid } = this.view;
    const field = grid.getStore().getGroupState() ?? '';
    const column = grid.cm.columnAt(grid.cm.indexOfField(field));
    const shown = column
      ? cellText(grid, column, records[0] as Row, first, value)
      : String(value ?? '');
    const text = `${shown || noValue} (${records.length})`;
    return column?.header ? `${column.header}: ${text}` : text;
  }
}
