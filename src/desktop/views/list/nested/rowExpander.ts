import { isSecondTap } from '#core/events/secondTap';
import { takeStep } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import { id as newId } from '#core/values/ids';
import { isNumber } from '#core/values/kinds';
import { controlAt } from '#kit/document/markup/controls';
import type { Component, Plugin } from '../../../toolkit/base/component';
import { byId } from '../../../toolkit/base/componentTable';
import { createPicture } from '../../../toolkit/base/picture';
import {
  type Content,
  type ContentTemplate,
  drawContent,
  setContent,
} from '../../../toolkit/base/setContent';
import type { Row } from '../../../toolkit/data/row';
import {
  Column,
  type ColumnSettings,
  type Renderer,
  registerColumnType,
} from '../../../toolkit/grid/column';
import type { Grid } from '../../../toolkit/grid/gridTypes';
import { sideStep } from '../../../toolkit/keys/moveFocus';
import { ux } from '../../../ux';
import { expanderType, indent } from './nestedColumns';
import './rowExpander.css';

declare global {
  interface VqUx {
    RowExpander: typeof RowExpander;
  }
}

export interface ExpanderSettings extends ColumnSettings {
  /** The content below the cells of an open row, drawn from the values of its record. */
  tpl?: ContentTemplate;
  /** If true, rows whose field of this name is true are leaves. */
  actAsTree?: boolean;
  treeLeafProperty?: string;
  expandOnEnter?: boolean;
  expandOnDblClick?: boolean;
  triggerExpand?: boolean;
  /** The values of the groups around the rows, by the ids of their columns. */
  prevGroupHeader?: Record<string, string>;
}

const signClass = 'x-grid3-row-expander';
const leafClass = 'x-grid-expander-leaf';
const gridClass = 'vq-grid-panel';

/**
 * Opens and closes a body below the cells of a row. It is a column with the buttons for that, and a plug-in of the
 * grid.
 *
 * Events: "beforeexpand", "expand", "beforecollapse" and "collapse" (expander, record, body, row). Those that begin
 * with "before" can refuse.
 */
export class RowExpander extends Column implements Plugin {
  tpl?: ContentTemplate;
  actAsTree?: boolean;
  treeLeafProperty?: string;
  expandOnEnter?: boolean;
  expandOnDblClick?: boolean;
  triggerExpand?: boolean;
  prevGroupHeader?: Record<string, string>;
  declare grid: Grid;
  /** For each record, by its id, whether its row is open. */
  declare state: Record<string, boolean>;
  /** Content that other code has prepared for a record, by its id. */
  declare bodyContent: Record<string, Content>;

  constructor(settings?: ExpanderSettings) {
    super(settings);
  }

  override construct(settings?: ExpanderSettings): void {
    super.construct({
      id: newId(),
      width: indent,
      fixed: true,
      hideable: false,
      sortable: false,
      moveable: false,
      hasMenu: false,
      ...settings,
    } as ColumnSettings);
    this.state = Object.create(null);
    this.bodyContent = Object.create(null);
  }

  init(component: Component): void {
    const grid = component as Grid;
    const view = grid.getView();
    this.grid = grid;
    view.getRowClass = (record) => this.getRowClass(record);
    this.listen(grid, 'keydown', (event: KeyboardEvent) => this.useKey(event));
    if (this.expandOnDblClick) {
      this.listen(grid, 'rowdblclick', (_grid, row: number) => this.toggle(row));
    }
    this.listen(view, 'rowbodyclose', (_view, record: Row, body: HTMLElement) =>
      this.forget(record, body),
    );
    this.listen(view, 'destroy', () => {
      this.destroyNestedGrids(grid.element);
      this.destroy();
    });
  }

  getRowClass(record: Row): string {
    if (this.isLeaf(record)) return leafClass;
    return this.isExpanded(record) ? this.expandedClass : this.collapsedClass;
  }

  override draw(...given: Parameters<Renderer>): Content {
    const [, , record] = given;
    if (this.isLeaf(record)) return '';
    const sign = document.createElement('button');
    sign.type = 'button';
    sign.className = signClass;
    sign.tabIndex = -1;
    sign.append(createPicture(''));
    this.writeState(sign, this.isExpanded(record));
    return sign;
  }

  /** A press on the button opens or closes the row, and doesn't select it. */
  override processEvent(
    name: string,
    event: MouseEvent,
    _grid: unknown,
    row: number,
  ): boolean | undefined {
    if (!controlAt(event.target as Element, `.${signClass}`)) return undefined;
    // The second press of a double click would close the row again.
    const isPress = name === 'mousedown' && event.button === 0 && !isSecondTap(event);
    // Screen readers click without a press.
    if (isPress || (name === 'click' && event.detail === 0)) this.toggle(row);
    return false;
  }

  isExpanded({ id }: Row): boolean {
    return this.state[id] === true;
  }

  /** Opens a row, which is given by its index or its element. */
  expandRow(given: number | Element): void {
    const view = this.grid.getView();
    const { row, record } = this.find(given);
    if (!record || this.isLeaf(record) || this.isExpanded(record)) return;
    const body = view.openRowBody(row);
    if (!body) return;
    setContent(body, this.bodyContent[record.id] ?? this.getBodyContent(record));
    if (!this.beforeExpand(record, body, row)) {
      view.closeRowBody(row);
      return;
    }
    this.state[record.id] = true;
    this.showState(row, true);
    this.fireEvent('expand', this, record, body, row);
  }

  collapseRow(given: number | Element): void {
    const view = this.grid.getView();
    const { row, record } = this.find(given);
    this.triggerExpand = false;
    if (!record || this.isLeaf(record) || !this.isExpanded(record)) return;
    const body = view.getRowBody(row);
    if (!this.fireEvent('beforecollapse', this, record, body, row)) return;
    this.destroyNestedGrids(body);
    this.state[record.id] = false;
    this.showState(row, false);
    this.fireEvent('collapse', this, record, body, row);
    view.closeRowBody(row);
  }

  /** Closing a row drops what it has opened into, so a user who has entered something there is asked before. */
  toggle(row: number): void {
    const { record } = this.find(row);
    if (!record || !this.isExpanded(record)) {
      this.expandRow(row);
      return;
    }
    const collapse = () => this.collapseRow(this.grid.getStore().indexOf(record));
    takeStep(collapse, this.grid.getView().getRowBody(row), true);
  }

  /** Destroys all grids in an element, the innermost first. */
  destroyNestedGrids(within?: Element): void {
    const grids = [...(within?.querySelectorAll(`.${gridClass}`) ?? [])];
    if (within?.matches(`.${gridClass}`)) grids.unshift(within);
    for (const element of grids.reverse()) {
      const grid = byId(element.id);
      // While a view is drawn again, there are two grids with the same id for a moment.
      if (grid !== this.grid && grid?.element === element) grid.destroy();
    }
  }

  protected beforeExpand(record: Row, body: HTMLElement, row: number): boolean {
    return this.fireEvent('beforeexpand', this, record, body, row);
  }

  protected getBodyContent({ data }: Row): Content {
    return this.tpl ? drawContent(this.tpl, data) : '';
  }

  private get expandedClass(): string {
    return `x-${this.id}-grid3-row-expanded`;
  }

  private get collapsedClass(): string {
    return `x-${this.id}-grid3-row-collapsed`;
  }

  private isLeaf(record: Row): boolean {
    const { actAsTree, treeLeafProperty } = this;
    return Boolean(actAsTree && treeLeafProperty && record.get(treeLeafProperty));
  }

  private find(given: number | Element): { row: number; record?: Row } {
    const row = isNumber(given) ? given : this.grid.getView().rowOf(given);
    return row === false ? { row: -1 } : { row, record: this.grid.getStore().getAt(row) };
  }

  /**
   * Drops the state of a record that has left the list. After a load, the new record has been drawn as open, and is
   * closed here.
   */
  private forget({ id }: Row, body: HTMLElement): void {
    const store = this.grid.getStore();
    const next = store.getById(id);
    delete this.state[id];
    this.destroyNestedGrids(body);
    if (next) this.showState(store.indexOf(next), false);
  }

  /** Lets the arrows open and close the row that has the focus. */
  private useKey(event: KeyboardEvent): void {
    const line = event.target as HTMLElement;
    const { row, record } = this.find(line);
    if (!line.matches('tr') || !record) return;
    const step = sideStep(event);
    const isEnter = this.expandOnEnter && event.key === 'Enter';
    if (!isEnter && (!step || this.isExpanded(record) === step > 0)) return;
    event.preventDefault();
    this.toggle(row);
  }

  private showState(row: number, isExpanded: boolean): void {
    const line = this.grid.getView().getRow(row);
    line?.classList.toggle(this.expandedClass, isExpanded);
    line?.classList.toggle(this.collapsedClass, !isExpanded);
    const sign = line?.querySelector<HTMLElement>(`.${signClass}`);
    if (sign) this.writeState(sign, isExpanded);
  }

  private writeState(sign: HTMLElement, isExpanded: boolean): void {
    sign.ariaExpanded = String(isExpanded);
    sign.ariaLabel = isExpanded
      ? frameworkText('LBL_COLLAPSE', 'Collapse')
      : frameworkText('LBL_EXPAND', 'Expand');
  }
}

registerColumnType(expanderType, RowExpander);
ux.RowExpander = RowExpander;
