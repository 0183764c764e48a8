import type { AppMVRegistry, WidgetInterface } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { MultiApp } from '#workspace/multiApp/multiApp';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { element } from './element';

const allCells = 12;
const sideCells = 3;

const left = '1';
const middle = '2';
const right = '3';
const below = '4';

const sideOf = ({ POSITION }: ChildWidget): string =>
  [left, middle, right].find((side) => side === String(POSITION)) ?? below;

/**
 * Shows the children of a container widget in three columns, and further ones below. On a narrow
 * screen all are below each other. If a side is empty, the middle column is wider.
 */
export class Explorer extends Component implements WidgetInterface {
  commManager?: AppMVRegistry;
  declare WIDGET_ID: string;
  declare CHILD_WIDGETS: ChildWidget[];
  parentElem?: Element;

  override initialize(): void {
    const row = element('div', { class: 'row', 'data-item-id': this.WIDGET_ID });
    const block = element('div', { 'data-app-type': 'MULTI_APP' }, row);
    this.addItem(block);
    this.parentElem?.append(block);
    const sides = [left, right].filter((side) => this.childrenAt(side).length > 0);
    const middleCells = allCells - sides.length * sideCells;
    this.fill(row, left, sideCells);
    this.fill(row, middle, middleCells);
    this.fill(row, right, sideCells);
    this.fill(row, below, allCells);
  }

  private childrenAt(side: string): ChildWidget[] {
    return this.CHILD_WIDGETS.filter((child) => sideOf(child) === side);
  }

  private fill(row: HTMLElement, side: string, cells: number): void {
    const children = this.childrenAt(side);
    if (children.length === 0) return;
    const column = element('div', { class: `col-xs-12 col-md-${cells}` });
    row.append(column);
    for (const child of children) {
      const elem = element('div', { 'data-widgetid': `${this.WIDGET_ID}---${child.WIDGET_ID}` });
      column.append(elem);
      if (!vq.lib.app) continue;
      new vq.lib.app({ elem, parentAppId: this.WIDGET_ID, PORTLET_REQ: true, ...child });
    }
  }
}

VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT: 'EXPLORER' }, Explorer);
Object.assign(MultiApp, { border: Explorer });
