import { $ } from '#kit/document/jquery';
import { type ColumnState, columnStates, inOrder, listColumns } from '#kit/lists/columns';
import type { HeaderEntry } from '#kit/lists/headers';
import { ListContext } from '#kit/menus/listContext';
import type { Column, ViewMetadata } from '#workspace/widgets/widgetMetadata';
import { ListUtility, type UtilityOwner } from '../shared/listUtility';
import { showSort } from '../shared/sortIcons';
import { ListPages } from './listPages';
import type { ListView } from './listView';

/** The columns of a table list, as the user has arranged them. */
export abstract class TableColumns extends ListPages implements UtilityOwner {
  /** The metadata of the columns, in the order on the screen. */
  headerData: Column[];
  headerArray: HeaderEntry[] = [];
  /** What a saved view keeps of the columns. */
  headerArrayContent: ColumnState[];
  readonly dupHeaderArrayContent: ColumnState[];
  readonly pageVisible = 5;
  sortInfo?: { field: string; direction: string };
  /** Whether each record is a card, which has no columns. */
  compactView = false;
  readonly context: ListContext;
  readonly utility = new ListUtility(this);

  constructor(config: { scope: ListView }) {
    super(config);
    const { ptScope: view, viewMD } = this;
    this.headerData = listColumns(view.md);
    this.headerArrayContent = columnStates(this.headerData);
    this.dupHeaderArrayContent = columnStates(this.headerData);
    const contextMenu = view.md.md.CONTEXT_MENU_LIST;
    this.context = new ListContext({ contextMenu, viewMD, parent: view });
  }

  get viewMD(): ViewMetadata {
    return this.ptScope.listViewMD;
  }

  /** All of the list's own markup is inside, and is drawn anew for each answer. */
  get parentCont(): HTMLElement {
    return this.ptScope.elem;
  }

  get sortOrder() {
    return this.actionParams;
  }

  headerCells(): HTMLElement[] {
    return $(this.parentCont).find<HTMLElement>('th[data-column-linked]').toArray();
  }

  arrangeColumns(columnIds: string[]): void {
    this.headerData = inOrder(this.headerData, columnIds, ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);
  }

  /** Cards have no head, so they keep the order from before. */
  protected recordColumnOrder(): void {
    if (!this.compactView && this.headerCells().length > 0) this.utility.updatePosition();
  }

  createSortInfo(): void {
    const { colID, sortDir } = this.actionParams;
    this.sortInfo = colID === 'ALL' ? undefined : { field: colID, direction: sortDir };
    if (!this.sortInfo) return;
    $(this.parentCont)
      .find('th, td')
      .filter((_, { dataset }) => [dataset.columnLinked, dataset.itemId].includes(colID))
      .addClass('highlight-class');
  }

  markSortedColumn(): void {
    showSort(this.parentCont, this.actionParams);
  }
}
