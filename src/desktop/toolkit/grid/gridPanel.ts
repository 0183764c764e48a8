/*
 * Joins a store, columns, a selection, a view and cell editing into one panel. `initComponent`
 * fills in the parts that the settings leave out and connects them, rendering then puts the view
 * into the body, and a layout follows there and after each resize. The other parts reach the store
 * and the columns through the getters. Order, widths, hidden columns and sorting can be stored and
 * applied again.
 */
import { isArray } from '#core/values/kinds';
import { registerType } from '../base/component';
import { type SortInfo, Store } from '../data/store';
import { Panel } from '../panel/panel';
import { CellEditing } from './cellEditing';
import { ColumnModel } from './columnModel';
import type { Grid, GridSelection, GridSettings, GridView, StoredColumn } from './gridTypes';
import { RowSelection } from './rowSelection';
import { TableView } from './tableView';

/** What is stored of a grid that is `stateful`. */
interface GridState {
  /**
   * The order of this list is the order of the columns, so no position is stored.
   */
  columns: StoredColumn[];
  sort?: SortInfo;
}

/** Shows the rows of a store in columns, which the user sorts, moves, resizes and hides. */
export class GridPanel extends Panel implements Grid {
  declare store: Store;
  declare cm: ColumnModel;
  declare view: GridView;
  viewSettings?: GridSettings['viewSettings'];
  declare selectionModel: GridSelection;
  declare editing: CellEditing;
  fillColumn?: string;
  hasHeaderMenu?: boolean;
  movesColumns?: boolean;
  showsHeaders?: boolean;
  highlightsRows?: boolean;
  locksColumns?: boolean;
  striped?: boolean;
  hasColumnLines?: boolean;
  selectionType?: string;

  constructor(settings?: GridSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    // Hiding a column isn't among these events, so `initComponent` saves the state for it.
    return { savedOn: ['columnmove', 'columnresize', 'sortchange'] };
  }

  /**
   * The store and the column model must be in place before `view.init`, which begins to follow
   * both.
   */
  override initComponent(): void {
    super.initComponent();
    // Until the next lines have run, `cm` may be a plain list or absent, whatever its field's type
    // says. Without columns, the model is an empty one.
    const { cm = [] }: Pick<GridSettings, 'cm'> = this;
    this.store ??= new Store();
    this.cm = isArray(cm) ? new ColumnModel(cm) : cm;
    this.selectionModel ??= new RowSelection();
    this.view ??= new TableView(this.viewSettings);
    this.view.init(this);
    this.selectionModel.initEvents(this);
    this.editing = new CellEditing(this);
    this.listen(this.cm, 'hiddenchange', () => this.saveState());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.classList.add('vq-grid-panel');
    this.view.render(this.body);
  }

  /**
   * The first layout brings the table into the page, so it has to precede "viewready".
   */
  override afterRender(): void {
    super.afterRender();
    this.view.layout();
    this.fireEvent('viewready', this);
  }

  override onResize(width: number, height: number): void {
    super.onResize(width, height);
    this.view.layout();
  }

  /**
   * Editing ends here, while the view and the store still exist.
   */
  override beforeDestroy(): void {
    super.beforeDestroy();
    this.editing.destroy();
  }

  override onDestroy(): void {
    super.onDestroy();
    for (const part of [this.view, this.selectionModel, this.store]) part.destroy();
  }

  getStore(): Store {
    return this.store;
  }

  getColumnModel(): ColumnModel {
    return this.cm;
  }

  getView(): GridView {
    return this.view;
  }

  getSelectionModel(): GridSelection {
    return this.selectionModel;
  }

  /**
   * Both are replaced before `rebind`, because the view draws from what the grid holds. Listeners
   * hear of it after that.
   */
  reconfigure(store: Store, cm: ColumnModel): void {
    Object.assign(this, { store, cm });
    this.view.rebind();
    this.fireEvent('reconfigure', this, store, cm);
  }

  override getState(): object {
    const columns = this.cm.columns.map(({ id, width, hidden }) => ({ id, width, hidden }));
    return { columns, sort: this.store.sortInfo };
  }

  /** Columns that the state doesn't know come last. */
  override applyState({ columns = [], sort }: Partial<GridState>): void {
    // A stored id without a column is skipped. The others keep their stored order.
    const kept = columns.flatMap(({ id, width, hidden }) => {
      const column = this.cm.columnById(id);
      if (!column) return [];
      column.width = width;
      column.hidden = hidden;
      return column;
    });
    // With A, B and C in the model and C and A in the state, the new order is C, A, B.
    const others = this.cm.columns.filter((column) => !kept.includes(column));
    this.cm.setConfig([...kept, ...others]);
    // A state without sorting leaves the store as it is.
    if (sort) this.store.sort(sort.field, sort.direction);
  }
}

registerType('grid', GridPanel);
