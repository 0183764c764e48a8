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

const placeOf = ({ POSITION }: ChildWidget): string =>
  [left, middle, right].find((place) => place === String(POSITION)) ?? below;

/**
 * Shows the children of a container widget in three columns, and more of them below. On a narrow
 * screen they stand one below the other. A side without a child leaves its room to the middle.
 */
export class Explorer extends Component implements WidgetInterface {
  declare commManager?: AppMVRegistry;
  declare WIDGET_ID: string;
  declare CHILD_WIDGETS: ChildWidget[];
  declare parentElem?: Element;

  override initialize(): void {
    const row = element('div', { class: 'row', 'data-item-id': this.WIDGET_ID });
    const block = element('div', { 'data-app-type': 'MULTI_APP' }, row);
    this.addItem(block);
    this.parentElem?.append(block);
    const sides = [left, right].filter((place) => this.childrenAt(place).length > 0);
    const middleCells = allCells - sides.length * sideCells;
    this.fill(row, left, sideCells);
    this.fill(row, middle, middleCells);
    this.fill(row, right, sideCells);
    this.fill(row, below, allCells);
  }

  private childrenAt(place: string): ChildWidget[] {
    return this.CHILD_WIDGETS.filter((child) => placeOf(child) === place);
  }

  private fill(row: HTMLElement, place: string, cells: number): void {
    const children = this.childrenAt(place);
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
