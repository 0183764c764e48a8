import type { Column } from '../../../toolkit/grid/column';
import { sortEntries } from '../../../toolkit/grid/headerMenu';
import { Menu } from '../../../toolkit/menu/menu';
import { MenuItem } from '../../../toolkit/menu/menuItem';
import { filterEntry } from '../filters/filterEntry';
import type { ListGrid } from '../grid/listGrid';

/**
 * Says whether the menu has an entry for a column. A hidden column is included, so that its filter can be removed,
 * but not one that the user may never see.
 */
const isOffered = ({ dataIndex, hidden, hideable }: Column): boolean =>
  Boolean(dataIndex) && (hideable !== false || !hidden);

/** The menu of a narrow grid. It has an entry for each column, by which the user can sort and filter. */
export class NarrowMenu {
  private made?: Menu;

  constructor(private readonly grid: ListGrid) {}

  open(anchor: Element): void {
    const { grid } = this;
    this.made ??= this.create();
    const menu = this.made;
    menu.removeAll();
    for (const column of grid.cm.columns.filter(isOffered)) {
      const { id, header, dataIndex = '', sortable } = column;
      const sorting = sortEntries(grid, (direction) => grid.store.sort(dataIndex, direction));
      const filter = grid.gridFilter?.getFilter(dataIndex);
      const entries = [
        ...sorting.map((entry) => ({ ...entry, disabled: !sortable })),
        ...(filter ? [filterEntry(filter)] : []),
      ];
      menu.add(new MenuItem({ itemId: `resp-col-${id}`, text: header || id, menu: entries }));
    }
    menu.showAt(anchor);
  }

  private create(): Menu {
    const menu = new Menu();
    this.grid.own(() => menu.destroy());
    return menu;
  }
}
