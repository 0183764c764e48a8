/*
 * Gives the items of a container their cells, without building any components. The constructor
 * adds a box to the parent and settles the number of columns; one of the two layout methods then
 * places the cells, using the positions from gridCells. Each cell is also recorded in a map by its
 * item, which FormCmpManager reads afterwards to find where a component belongs.
 */
import { Component } from '#core/components/component';
import { publish } from '#core/registries/publish';
import type { Count } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { columnWidth, gridCells } from '#forms/layout/columns';
import { addBox, createCell } from '../cells';
import './layoutContainer.css';
import { appendInSections } from './sections';

/**
 * Items of these types may get a cell, but formElementsCall builds no component for them.
 */
export const noRenderRequired = ['wux-emptycell', 'wux-rowclear', 'wux-line'];

export interface LayoutOwner {
  parentObj: HTMLElement;
  xtype?: string;
  totalColumns?: Count;
  formData?: { totalColumns?: Count };
}

const isGap = ({ xtype }: ItemConfig) => xtype === 'wux-emptycell' || xtype === 'wux-rowclear';

/** Creates one cell for each item of a container, in rows of columns that stack on a phone. */
export class FormLayoutContainer extends Component {
  declare totalCols: number;
  declare elem: HTMLElement;
  declare cells: Map<ItemConfig, HTMLElement>;
  readonly noRenderRequired = noRenderRequired;

  constructor({ parentObj, xtype, totalColumns, formData }: LayoutOwner) {
    super();
    // A form takes its column count from its form data, while any other container uses its own. A
    // field set with 2 columns in a form with 3 is thus laid out in 2.
    const isForm = !xtype || xtype === 'wux-lazzyformpanel';
    const count = Math.trunc(Number(isForm ? formData?.totalColumns : totalColumns));
    // A missing or unreadable count becomes NaN, which fails the comparison and gives one column,
    // as do zero and negative counts. A count of "2.7" is cut to 2.
    this.totalCols = count > 0 ? count : 1;
    // The key is the item object and not its id, so two items with the same id keep separate
    // cells.
    this.cells = new Map();
    this.elem = addBox(parentObj, 'formcontainer');
    this.elem.dataset.itemId = 'formcontainer';
    this.addItem(this.elem);
  }

  getParent(): HTMLElement {
    return this.elem;
  }

  addComponentsByTableLayout(items: ItemConfig[], parent: HTMLElement): void {
    const { totalCols } = this;
    const width = columnWidth(totalCols);
    const cells: HTMLElement[] = [];
    for (const { item, column, span } of gridCells(items, totalCols)) {
      // With a single column there is nothing to align, so gaps get no cell.
      if (totalCols === 1 && isGap(item)) continue;
      const cell = this.cellOf(item);
      // Grid lines count from 1. If a column is 6 wide, an item in column 1 that spans one column
      // gets "7 / span 6", the right half of twelve.
      if (totalCols > 1) cell.style.gridColumn = `${column * width + 1} / span ${span * width}`;
      cells.push(cell);
    }
    appendInSections(this, parent, cells);
    if (totalCols > 1) parent.classList.add('vq-form__table');
  }

  /** In this layout, no cell is wider than its column. */
  addComponentsByColumnLayout(items: ItemConfig[], parent: HTMLElement): void {
    const { totalCols } = this;
    // Two columns of width 6 give "col-lg-6 col-md-6 col-sm-6", and col-xs-12 below makes each
    // take the full width on the smallest screens.
    const widths = ['lg', 'md', 'sm'].map((size) => `col-${size}-${columnWidth(totalCols)}`);
    const columns = Array.from({ length: totalCols }, (_, number) => {
      const column = addBox(parent, `${widths.join(' ')} col-xs-12`);
      column.dataset.itemId = `Column${number}`;
      return column;
    });
    parent.classList.add('row');
    for (const { item, column, span } of gridCells(items, totalCols, () => 1)) {
      // For column 1 and a span of 1, slice(1, 2) picks just the second box.
      for (const box of columns.slice(column, column + span)) {
        if (!isGap(item)) addBox(box, 'vq-form__anchor-width').append(this.cellOf(item));
        else if (totalCols > 1) box.append(this.cellOf(item));
      }
    }
  }

  private cellOf(item: ItemConfig): HTMLElement {
    const cell = createCell(item.itemId ?? item.formId, item.xtype);
    // The hidden-xs class removes gaps on the smallest screens, where the columns are stacked and
    // a gap would only leave a hole.
    if (isGap(item)) cell.classList.add('vq-form__empty-cell', 'hidden-xs');
    if (item.xtype === 'wux-line') cell.classList.add('vq-line');
    // Both layouts get their cells here, so each cell they create is recorded for the later
    // lookup.
    this.cells.set(item, cell);
    return cell;
  }
}

publish('vq.lib.FormLayoutContainer', FormLayoutContainer);
