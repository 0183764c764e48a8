import { frameworkText } from '#core/texts/frameworkText';
import type { SortDirection } from '#kit/lists/sorting';
import type { Component } from '../base/component';
import type { Emitter } from '../base/emitter';
import '../bars/separator';
import type { CheckItem } from '../menu/checkItem';
import '../menu/checkItem';
import { Menu } from '../menu/menu';
import type { Column } from './column';
import type { Grid } from './gridTypes';

/** These columns show no data, so one other has to stay beside them. */
const specialTypes = ['actioncolumn', 'contextcolumn', 'quorvelcheck'];

const showsData = ({ xtype, id }: Column): boolean =>
  id !== 'checker' && !specialTypes.includes(xtype);

const itemIdOf = ({ id }: Column): string => `col-${id}`;

export interface HeaderMenuSteps {
  sort(column: number, direction: SortDirection): void;
  /** Moves a column to the end of the locked ones, or out of them. */
  lock(column: number, isLocked: boolean): void;
}

/**
 * The menu of the headers: sorting, locking, and which columns show. It serves all headers of a grid and is made
 * when it first opens. Plug-ins add their entries to `menu`.
 */
export class HeaderMenu {
  /** Is the place of the column whose menu is open. */
  column = -1;
  private made?: Menu;
  private columnMenu?: Menu;

  constructor(
    private readonly owner: Emitter,
    private readonly grid: Grid,
    private readonly steps: HeaderMenuSteps,
  ) {}

  get menu(): Menu {
    this.made ??= this.create();
    return this.made;
  }

  open(column: number, place: HTMLElement): void {
    const { menu, grid } = this;
    const model = grid.getColumnModel();
    const entry = (name: string) => menu.getComponent(name);
    this.column = column;
    const isSortable = Boolean(model.columnAt(column)?.sortable);
    for (const name of ['asc', 'desc']) entry(name)?.setDisabled(!isSortable);
    const canChange = model.canLockChange(column);
    entry('lock')?.setDisabled(!canChange || model.isLocked(column));
    entry('unlock')?.setDisabled(!canChange || !model.isLocked(column));
    menu.showAt(place);
  }

  private create(): Menu {
    const { grid, steps } = this;
    const columnMenu = new Menu({ childType: 'checkitem' });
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
        item('asc', 'LBL_SORT_ASCENDING', 'Sort ascending', () => steps.sort(this.column, 'ASC')),
        item('desc', 'LBL_SORT_DESCENDING', 'Sort descending', () =>
          steps.sort(this.column, 'DESC'),
        ),
        ...(grid.locksColumns ? locking : []),
        { itemId: 'columns', text: frameworkText('LBL_COLUMNS', 'Columns'), menu: columnMenu },
      ],
    });
    columnMenu.on('beforeshow', () => this.listColumns());
    this.owner.own(() => menu.destroy());
    return menu;
  }

  private listColumns(): void {
    const { columns } = this.grid.getColumnModel();
    this.columnMenu?.removeAll();
    this.columnMenu?.add(
      columns
        .filter(({ hideable }) => hideable !== false)
        .map((column) => ({
          itemId: itemIdOf(column),
          text: column.header || column.id,
          checked: !column.hidden,
          staysOpen: true,
          listeners: {
            beforecheckchange: (_item: Component, isShown: boolean) =>
              isShown || this.canHide(column),
            checkchange: (_item: CheckItem, isShown: boolean) => this.show(column, isShown),
          },
        })),
    );
  }

  /** The last column with data stays, or no header would be left to bring the others back. */
  private canHide(column: Column): boolean {
    const { columns } = this.grid.getColumnModel();
    return columns.some((other) => other !== column && !other.hidden && showsData(other));
  }

  private show(column: Column, isShown: boolean): void {
    const model = this.grid.getColumnModel();
    model.setHidden(model.columns.indexOf(column), !isShown);
  }
}
