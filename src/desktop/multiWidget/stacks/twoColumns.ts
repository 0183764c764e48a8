/*
 * Deals the child widgets into two columns of equal width and keeps the box of each, so that a new
 * height can reach box and child together. One method works out the child's height both at the
 * start and on a resize. If the parent imposes the height, it follows from the layout, less a
 * title bar where there is one. Otherwise it comes from the rows of the child, or failing those is
 * the full height of the layout.
 */
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { publish } from '#core/registries/publish';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { setWidgetHeight } from '../../widgets/containers/setWidgetHeight';
import type { WidgetPanel } from '../../widgets/widget';
import { childName } from '../childNames';
import { createChild } from '../childWidget';
import { type LayoutSettings, type MultiWidgetLayout, registerWidgetLayout } from '../layouts';
import { boxHeight, createBox, heightOfRows } from './childBox';

/** The height of a title bar. */
const titleBar = 25;

/** Shows the children in two columns. */
export class MultiWidgetTwoColumn extends Panel implements MultiWidgetLayout {
  declare childWidgets: ChildWidget[];
  appMVRegistry?: AppMVRegistry;
  applyParentHeight?: boolean;
  /** The box of each child, in their order. */
  declare private boxes: Panel[];

  constructor(settings: LayoutSettings) {
    super(settings);
  }

  protected override derive(settings: PanelSettings): object {
    return {
      ...super.derive(settings),
      header: false,
      frame: true,
      autoScroll: 'y',
      layout: 'column',
    };
  }

  override initComponent(): void {
    this.addClass('list-view');
    const columns = ['LEFT', 'RIGHT'].map((side) => ({
      id: `${this.itemId}_${side}_WRAPPER`,
      header: false,
      columnWidth: 0.5,
    }));
    Object.assign(this, { items: columns });
    super.initComponent();
    // Runs after the base class has turned the settings of the columns into containers, since
    // adding a box needs their items and their add method.
    this.boxes = this.createItems();
  }

  createItems(): Panel[] {
    return this.childWidgets.map((child) => {
      const height = this.heightOf(child);
      const { mv } = createChild('TWO-COLUMN', this, child, height);
      const box = createBox(mv, height, 'x-widget-border');
      this.addItem(box);
      return box;
    });
  }

  /** Adds a child to the column with fewer children. */
  addItem(item: Panel): void {
    const [left, right] = this.columns;
    if (left.items.length <= right.items.length) this.addLeft(item);
    else this.addRight(item);
  }

  addLeft(item: Panel): void {
    this.columns[0].add(item);
  }

  addRight(item: Panel): void {
    this.columns[1].add(item);
  }

  /** Sets the height. A child that filled the old one also fills the new one. */
  updateHeight(height: number): void {
    // Comes first, since heightOf reads the new height from this layout.
    this.setHeight(height);
    // Boxes and children pair up by index, because createItems makes one box per child in the same
    // order. The columns can't serve for this, as they hold the boxes alternately.
    this.boxes.forEach((box, index) => {
      const child = this.childWidgets[index];
      const [panel] = box.items;
      if (!child || !panel) return;
      const room = this.heightOf(child);
      box.setHeight(boxHeight(room));
      setWidgetHeight(panel as WidgetPanel, room);
    });
  }

  private get columns(): [Container, Container] {
    return this.items as [Container, Container];
  }

  private heightOf(child: ChildWidget): number {
    const height = Number(this.height);
    if (!this.applyParentHeight) return heightOfRows(child) ?? height;
    // An imposed height overrides the rows. A child with a name has a title bar, so 500 leaves it
    // 475, and a nameless one gets all 500.
    return childName(child) ? height - titleBar : height;
  }
}

registerWidgetLayout('TWO-COLUMN', MultiWidgetTwoColumn);
publish('vq.widget.MultiWidgetTwoColumn', MultiWidgetTwoColumn);
