/*
 * Stacks the widgets of a layout in one column. Initialization creates the column, wraps it in a
 * span, registers that span as the first item and appends it to the parent. The widget container
 * later fetches the span through getItem(0) and hands over one element per record, which lands in
 * the column in the order of the calls.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { endWith } from '#kit/document/elements/endWith';
import { DocumentLayer } from '#kit/document/elements/layer';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { ColumnsConfig, LayoutColumns } from '../shell/containerTypes';
import './layouts.css';
import { keepTitleInAddress } from './titleInAddress';

/** Shows all widgets of a layout below one another. */
export class StackLayout extends Component implements LayoutColumns {
  declare parent: ColumnsConfig['parent'];
  declare LAYOUT_ID: string;
  layoutProportion?: string;
  proportion?: string[];
  declare stackCol: DocumentLayer;

  override initialize(): void {
    const { parent, layoutProportion } = this;
    if (!isEmpty(layoutProportion)) this.proportion = layoutProportion?.split(',');
    this.initializeColumns();
    const element = this.generateStackCol();
    // The widget container and getTCContainer both ask for item 0, so the span has to be the first
    // item that is added.
    this.addItem(element);
    endWith(this, element);
    parent.append(element);
  }

  initializeColumns(): void {
    keepTitleInAddress();
    this.stackCol = new DocumentLayer({
      eleType: 'div',
      id: 'content-block',
      class: `${this.LAYOUT_ID}_stackColumnConfig`,
    });
  }

  generateStackCol(): HTMLElement {
    const html = this.stackCol.getLayer();
    return new DocumentLayer({ eleType: 'span', ITEM_ID: 'STACK', html }).getLayer();
  }

  /**
   * The record is ignored, since a stack has no sides to choose from.
   */
  createColComps(_record: WidgetEntry, widget: Element): void {
    this.stackCol.addLayer(widget);
  }

  getTCContainer() {
    return this.getItem(0);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'STACK' }, StackLayout);
publish('vq.lib.layout.stack', StackLayout);
