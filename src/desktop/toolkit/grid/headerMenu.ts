import { takeStep } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import type { SortDirection } from '#kit/lists/sorting';
import type { Emitter } from '../base/emitter';
import '../bars/separator';
import { CheckItem } from '../menu/checkItem';
import { Menu } from '../menu/menu';
import type { Column } from './column';
import type { Grid } from './gridTypes';

/** These columns show no data, so at least one other has to stay visible. */
const specialTypes = ['actioncolumn', 'contextcolumn', 'quorvelcheck'];
const selectionColumns = ['checker', 'radio'];

const showsData = ({ xtype, id }: Column): boolean =>
  !selectionColumns.includes(id) && !specialTypes.includes(xtype);

/** Says whether the header of a column offers the menu. */
export const hasMenu = (grid: Grid, column?: Column): boolean =>
  grid.hasHeaderMenu !== false && column?.hasMenu !== false;

/** Returns the entries that sort by a column. A user who has entered something into the rows is asked before. */
export function sortEntries(grid: Grid, sort: (direction: SortDirection) => void) {
  const handlerFor = (direction: SortDirection) => () =>
    takeStep(() => sort(direction), grid.element, true);
  return [
    {
      itemId: 'asc',
      text: frameworkText('LBL_SORT_ASCENDING', 'Sort ascending'),
      handler: handlerFor('ASC'),
    },
    {
      itemId: 'desc',
      text: frameworkText('LBL_SORT_DESCENDING', 'Sort descending'),
      handler: handlerFor('DESC'),
    },
  ];
}

export interface HeaderMenuSteps {
  sort(column: number, direction: SortDirection): void;
  /** Moves a column to the end of the locked ones, or behind them. */
  lock(column: number, isLocked: boolean): void;
}

/**
 * The menu of the headers: sorting, locking, and which columns show. It serves all headers of a grid and is made when
 * it first opens. Plug-ins add their entries to it at the view's event "headermenu" (menu). One that has another menu
 * for the header refuses "beforeheadermenu" (column, anchor).
 */
export class HeaderMenu {
  /** The index of the column whose menu is open. */
  column = -1;
  private made?: Menu;
  private columnMenu?: Menu;
  private ticks: { item: CheckItem; columns: Column[] }[] = [];

  constructor(
    private readonly owner: Emitter,
    private readonly grid: Grid,
    private readonly steps: HeaderMenuSteps,
  ) {}

  get menu(): Menu {
    this.made ??= this.create();
    return this.made;
  }

  open(column: number, anchor: HTMLElement): void {
    const { grid } = this;
    const model = grid.getColumnModel();
    if (!hasMenu(grid, model.columnAt(column))) return;
    if (!this.owner.fireEvent('beforeheadermenu', column, anchor)) return;
    const { menu } = this;
    const entry = (name: string) => menu.getComponent(name);
    this.column = column;
    const isSortable = Boolean(model.columnAt(column)?.sortable);
    for (const name of ['asc', 'desc']) entry(name)?.setDisabled(!isSortable);
    const canChange = model.canLockChange(column);
    entry('lock')?.setDisabled(!canChange || model.isLocked(column));
    entry('unlock')?.setDisabled(!canChange || !model.isLocked(column));
    menu.showAt(anchor);
  }

  private create(): Menu {
    const { grid, steps } = this;
    const columnMenu = new Menu();
    this.columnMenu = columnMenu;
    const item = (itemId: string, key: string, text: string, handler: () => void) => ({
      itemId,
      text: frameworkText(key, text),
      handler,
    });
    const locking = [
      item('lock', 'LBL_LOCK_COLUMN', 'Lock column', () => steps.lock(this.column, true)),
      item('unlock', 'LBL_UNLOCK_COLUMN', 'Unlock column', () => steps.lock(this.column, false)),
    ];
    const menu = new Menu({
      items: [
        ...sortEntries(grid, (direction) => steps.sort(this.column, direction)),
        ...(grid.locksColumns ? locking : []),
        { itemId: 'columns', text: frameworkText('LBL_COLUMNS', 'Columns'), menu: columnMenu },
      ],
    });
    columnMenu.on('beforeshow', () => this.listColumns());
    this.owner.own(() => menu.destroy());
    this.owner.fireEvent('headermenu', menu);
    return menu;
  }

  /** Lists the columns. A group has an entry of its own, which opens those of its columns. */
  private listColumns(): void {
    const groups = this.grid.getColumnModel().getGroups();
    this.ticks = [];
    this.columnMenu?.removeAll();
    for (const { id, header, columns, isSingle } of groups) {
      const offered = columns.filter(({ hideable }) => hideable !== false);
      if (!offered.length) continue;
      const menu = isSingle
        ? undefined
        : offered.map((column) => this.createTick(column.id, column.header, [column]));
      this.columnMenu?.add(this.createTick(id, header, offered, menu));
    }
  }

  private createTick(
    id: string,
    header: string | undefined,
    columns: Column[],
    menu?: CheckItem[],
  ): CheckItem {
    const item = new CheckItem({
      itemId: `col-${id}`,
      text: header || id,
      checked: columns.some(({ hidden }) => !hidden),
      staysOpen: true,
      menu,
    });
    item.on('beforecheckchange', (_item, isShown: boolean) => isShown || this.canHide(columns));
    item.on('checkchange', (_item, isShown: boolean) => this.show(columns, isShown));
    this.ticks.push({ item, columns });
    return item;
  }

  /** The last column with data can't be hidden, or no header would be left to bring the others back. */
  private canHide(hidden: Column[]): boolean {
    return this.grid
      .getColumnModel()
      .columns.some((other) => !hidden.includes(other) && !other.hidden && showsData(other));
  }

  private show(changed: Column[], isShown: boolean): void {
    const model = this.grid.getColumnModel();
    for (const column of changed) model.setHidden(model.columns.indexOf(column), !isShown);
    for (const { item, columns } of this.ticks) {
      item.setChecked(
        columns.some(({ hidden }) => !hidden),
        true,
      );
    }
  }
}
